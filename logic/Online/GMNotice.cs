using System.Globalization;

namespace MorvellanLogic;

/// <summary>A notice from the operator. Its texts are data: never show them as markup.</summary>
public sealed class GMNotice(Snapshot document)
{
    public string messageId => document.Key;
    public string title => Read("title");
    public string message => Read("message");
    public string url => Read("url");

    public DateTimeOffset? dateTime { get; } =
        DateTimeOffset.TryParse(
            document["dateTime"].Text,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal,
            out var time
        )
            ? time
            : null;

    /// <summary>A document may hold a translation under the code of its language.</summary>
    string Read(string name) => document[Terms.Language][name].Text ?? document[name].Text ?? "";
}

/// <summary>Follows the operator's notices from their first use until the sign-out.</summary>
public sealed class GMNotices : IDisposable
{
    IDisposable? listener;
    GMNotice[] notices = [];

    public static event Action? Changed;

    /// <summary>The newest first. Empty until the server has delivered them.</summary>
    public static IReadOnlyList<GMNotice> All
    {
        get
        {
            var state = AccountState.Current.Get<GMNotices>();
            if (ClientData.IsInitalized)
                state.listener ??= MorvellanFirestore.AddNoticeListener(state.Read);
            return state.notices;
        }
    }

    public void Dispose() => listener?.Dispose();

    void Read(Snapshot documents)
    {
        notices =
        [
            .. documents
                .Children.Select(document => new GMNotice(document))
                .OrderByDescending(notice => notice.dateTime),
        ];
        Changed?.Invoke();
    }
}
