using System.Text.Json;

namespace MorvellanServer;

public sealed record BackendUser(string Id, string? Email)
{
    public bool IsAnonymous => Email == null;
}

partial class Backend
{
    sealed record Ticket(BackendUser User, string Token);

    /// <summary>
    /// A guest has no other way back to the account, so the ticket is kept in two files.
    /// </summary>
    readonly string[] ticketFiles = FilesOf(sessionFile);

    /// <summary>Follows the name of the session's file in those of unknown tickets.</summary>
    const string Aside = ".aside-";

    string[] FilesAside =>
        ticketFiles is [var file, ..]
        && Path.GetDirectoryName(file) is { } folder
        && Directory.Exists(folder)
            ? Directory.GetFiles(folder, Path.GetFileName(file) + Aside + "*")
            : [];

    Ticket? ticket = FilesOf(sessionFile).Select(ReadTicket).FirstOrDefault(it => it != null);

    /// <summary>False also while only the second file holds the ticket.</summary>
    bool isTicketKept = ReadTicket(sessionFile) != null;

    /// <summary>Whether the server did not know the ticket when it was last asked.</summary>
    bool isTicketUnknown;

    /// <summary>
    /// Who signed in last, also before a restart. <see cref="Resume"/> checks it.
    /// </summary>
    public BackendUser? CurrentUser => isTicketUnknown ? null : ticket?.User;

    /// <summary>
    /// The user whose session <see cref="Resume"/> found to be unknown. The server may have come
    /// back with an older or another database.
    /// </summary>
    public BackendUser? LostUser => isTicketUnknown ? ticket?.User : null;

    /// <summary>
    /// Returns null if nobody has signed in or the server no longer knows the session. It may know
    /// an earlier one again, whose ticket was set aside.
    /// </summary>
    public async Task<BackendUser?> Resume()
    {
        if (ticket is { } held)
        {
            var renewed = await Renew(held);
            isTicketUnknown = renewed == null;
            if (renewed != null)
            {
                ticket = renewed;
                if (!isTicketKept)
                    KeepTicket(ticketFiles);
                return renewed.User;
            }
        }
        foreach (string file in FilesAside)
            if (ReadTicket(file) is { } earlier && await Renew(earlier) is { } found)
            {
                Hold(found);
                File.Delete(file);
                return found.User;
            }
        return null;
    }

    /// <summary>Creates a new guest account.</summary>
    public Task<BackendUser> SignInAsGuest() => SignIn("signInAsGuest", new { });

    /// <summary>
    /// Fails with NotFound, WrongPassword, or ResourceExhausted after many wrong ones.
    /// </summary>
    public Task<BackendUser> SignInWithPassword(string email, string password) =>
        SignIn("signInWithPassword", new { email, password });

    /// <summary>
    /// Fails with EmailInUse, WeakPassword, or InvalidArgument for a malformed address.
    /// </summary>
    public Task<BackendUser> CreateUser(string email, string password) =>
        SignIn("createUser", new { email, password });

    /// <summary>
    /// Gives the signed-in guest an address and a password. Fails like <see cref="CreateUser"/>.
    /// </summary>
    public Task<BackendUser> Link(string email, string password) =>
        SignIn("link", new { email, password });

    /// <summary>
    /// Ends the session. A guest account cannot be reached again afterwards. Whoever uses the device
    /// next must not get in, so the ticket goes even if the server can't be told.
    /// </summary>
    public Task SignOut()
    {
        var told = Request("signOut", new { });
        Forget();
        return told;
    }

    /// <summary>Deletes the sign-in with all its sessions, and whatever is left of the account.</summary>
    public async Task DeleteUser()
    {
        await Request("deleteUser", new { });
        Forget();
    }

    async Task<BackendUser> SignIn(string operation, object arguments)
    {
        var granted = (await Request(operation, arguments)).Deserialize<Ticket>()!;
        if (granted.User.Id != CurrentUser?.Id)
            StopListening();
        Hold(granted);
        return granted.User;
    }

    /// <summary>
    /// Keeps an unknown ticket in a file of its own, for the day that the server knows it again.
    /// </summary>
    void Hold(Ticket granted)
    {
        isTicketKept = false;
        if (isTicketUnknown && ticketFiles is [var file, ..])
            KeepTicket([$"{file}{Aside}{Guid.NewGuid():N}"]);
        (ticket, isTicketUnknown, isTicketKept) = (granted, false, false);
        KeepTicket(ticketFiles);
    }

    /// <summary>Returns null if the server does not know the session.</summary>
    async Task<Ticket?> Renew(Ticket held)
    {
        try
        {
            var user = await Request("resume", new { token = held.Token });
            return held with { User = user.Deserialize<BackendUser>()! };
        }
        catch (ServerException error) when (error.Code == ServerError.Unauthenticated)
        {
            return null;
        }
    }

    void Forget()
    {
        StopListening();
        (ticket, isTicketUnknown) = (null, false);
        foreach (string file in ticketFiles.Where(File.Exists))
            File.Delete(file);
    }

    static string[] FilesOf(string? sessionFile) =>
        sessionFile == null ? [] : [sessionFile, sessionFile + ".copy"];

    static Ticket? ReadTicket(string? file)
    {
        try
        {
            return
                File.Exists(file)
                && JsonSerializer.Deserialize<Ticket>(File.ReadAllText(file))
                    is { User.Id: not null, Token: not null } ticket
                ? ticket
                : null;
        }
        catch (Exception error)
            when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Fails only if none of the files can be written.</summary>
    void KeepTicket(string[] files)
    {
        Exception? failure = null;
        foreach (string file in files)
            try
            {
                Write(file);
                isTicketKept = true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                failure = error;
            }
        if (!isTicketKept && failure != null)
            throw Database.Translate(failure);
    }

    void Write(string file)
    {
        var mode = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            mode.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using (var stream = new FileStream(file + ".new", mode))
        {
            JsonSerializer.Serialize(stream, ticket);
            stream.Flush(flushToDisk: true);
        }
        File.Move(file + ".new", file, overwrite: true);
    }
}
