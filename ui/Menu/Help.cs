namespace MorvellanUI;

/// <summary>
/// Pages that explain the game. A click turns the page, and closes after the last.
/// </summary>
[Popup("Help")]
public sealed partial class Help : PopupBase
{
    int index;

    protected override void OnCreate()
    {
        TextParameters.On(this).Set("Limit", $"{Economy.Stones.ChargeLimit}");
        turn.Clicked += () => TurnTo(index + 1);
        TurnTo(0);
    }

    void TurnTo(int wanted)
    {
        if (wanted < 0 || wanted == topics.Length)
        {
            Hide();
            return;
        }
        var topic = topics[index = wanted];
        page.TitleTerm = $"Help/#{topic.Name}";
        back.Term = index == 0 ? "Common/#Close" : "PopupMenu/#Back";
        next.Term = index == topics.Length - 1 ? "Help/#Done" : "Help/#Next";
        number.Text = $"{index + 1} / {topics.Length}";
        content.Clear();
        content.Add(PageOf(topic));
    }
}
