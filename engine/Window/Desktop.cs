using System.Globalization;
using static SDL.SDL3;

namespace MorvellanEngine;

/// <summary>Access to the operating system.</summary>
public static class Desktop
{
    /// <summary>The program's version, such as "1.3.0".</summary>
    public static string Version { get; } = typeof(Desktop).Assembly.GetName().Version!.ToString(3);

    /// <summary>
    /// The language in which the system speaks to the user and, if known, its country, such as
    /// "ko-KR".
    /// </summary>
    public static string Locale => CultureInfo.CurrentUICulture.Name;

    /// <summary>The address of an http or https link, or null for any other text.</summary>
    public static Uri? PageOf(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var page) && page.Scheme is ("https" or "http")
            ? page
            : null;

    /// <summary>Opens an http or https link in the browser.</summary>
    public static void Browse(string link)
    {
        if (PageOf(link) is not { } page)
            Log.Warning($"This is no link to a page: {link}");
        else if (!SDL_OpenURL(page.AbsoluteUri))
            Log.Warning($"No browser opened {link}: {SDL_GetError()}");
    }
}
