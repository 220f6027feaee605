using System.Globalization;
using static SDL.SDL3;

namespace MorvellanEngine;

/// <summary>The system that the game runs on.</summary>
public static class Desktop
{
    /// <summary>of this program, such as "1.2.0"</summary>
    public static string Version => typeof(Desktop).Assembly.GetName().Version!.ToString(3);

    /// <summary>the player's language and, where known, country, such as "ko-KR"</summary>
    public static string Locale => CultureInfo.InstalledUICulture.Name;

    /// <summary>opens a page in the browser</summary>
    public static void Browse(string link)
    {
        bool isPage =
            Uri.TryCreate(link, UriKind.Absolute, out var page)
            && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
        if (!isPage)
            Log.Warning($"This is no link to a page: {link}");
        else if (!SDL_OpenURL(page!.AbsoluteUri))
            Log.Warning($"No browser opened {link}: {SDL_GetError()}");
    }
}
