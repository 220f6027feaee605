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

    Ticket? ticket = FilesOf(sessionFile).Select(ReadTicket).FirstOrDefault(it => it != null);

    /// <summary>False also while only the second file holds the ticket.</summary>
    bool isTicketKept = ReadTicket(sessionFile) != null;

    /// <summary>
    /// Who signed in last, also before a restart. <see cref="Resume"/> checks it.
    /// </summary>
    public BackendUser? CurrentUser => ticket?.User;

    /// <summary>
    /// Returns null if nobody has signed in or the server no longer knows the session.
    /// </summary>
    public async Task<BackendUser?> Resume()
    {
        if (ticket is not { } held)
            return null;
        try
        {
            var user = await Request("resume", new { token = held.Token });
            ticket = held with { User = user.Deserialize<BackendUser>()! };
            if (!isTicketKept)
                KeepTicket();
            return ticket.User;
        }
        catch (ServerException error) when (error.Code == ServerError.Unauthenticated)
        {
            // The file stays until the next sign-in: a restored database may know the token again.
            ticket = null;
            return null;
        }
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

    /// <summary>Ends the session. A guest account cannot be reached again afterwards.</summary>
    public Task SignOut() => Leave("signOut");

    /// <summary>Deletes the sign-in with all its sessions, not the account's data.</summary>
    public Task DeleteUser() => Leave("deleteUser");

    async Task<BackendUser> SignIn(string operation, object arguments)
    {
        var granted = (await Request(operation, arguments)).Deserialize<Ticket>()!;
        if (granted.User.Id != CurrentUser?.Id)
            StopListening();
        (ticket, isTicketKept) = (granted, false);
        KeepTicket();
        return granted.User;
    }

    async Task Leave(string operation)
    {
        await Request(operation, new { });
        StopListening();
        ticket = null;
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

    /// <summary>Fails only if neither file can be written.</summary>
    void KeepTicket()
    {
        Exception? failure = null;
        foreach (string file in ticketFiles)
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
