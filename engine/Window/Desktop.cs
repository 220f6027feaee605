using System.Globalization;
using static SDL.SDL3;

namespace MorvellanEngine;

/// The system that the game runs on.
public static class Desktop
{
    /// of this program, such as "1.2.0"
    public static string Version => typeof(Desktop).Assembly.GetName().Version!.ToString(3);

    /// the player's language and, where known, country, such as "ko-KR"
    public static string Locale => CultureInfo.InstalledUICulture.Name;

    /// opens a page in the browser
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
