namespace MorvellanServer;

/// <summary>The three stores. Each has paths of its own.</summary>
enum Space
{
    Tree,
    Documents,
    Files,
}

static class Paths
{
    const int MaxLength = 500,
        MaxDepth = 32,
        MaxSegment = 128;

    public static string Last(string path) => path[(path.LastIndexOf('/') + 1)..];

    public static bool IsValid(string path) =>
        path.Length <= MaxLength
        && path.Split('/') is { Length: <= MaxDepth } segments
        && segments.All(IsSegment);

    public static bool IsSegment(string key) =>
        key is { Length: > 0 and <= MaxSegment } and not ("." or "..")
        && !key.Any(letter => char.IsControl(letter) || letter is '/' or '\\');

    /// <summary>"a" and "a/b" for "a/b/c".</summary>
    public static IEnumerable<string> Ancestors(string path)
    {
        for (int end = path.IndexOf('/'); end >= 0; end = path.IndexOf('/', end + 1))
            yield return path[..end];
    }

    /// <summary>Bounds between which all descendants sort, since '0' follows '/'.</summary>
    public static (string From, string To) Below(string path) => (path + '/', path + '0');
}
