namespace MorvellanCore;

/// <summary>
/// A texture that loads in the background and records when it was last requested.
/// </summary>
public class TextureLoadBlock
{
    Texture? texture;
    double lastContact = Clock.RealNow;

    public TextureLoadBlock(string path) => Load(path).Forget();

    public bool nowLoading { get; private set; } = true;

    /// <summary>The texture, or null if it is still loading, missing or unloaded.</summary>
    public Texture? GetTexture()
    {
        lastContact = Clock.RealNow;
        return texture;
    }

    /// <summary>Unloads the texture if it has not been requested for threshold minutes.</summary>
    public bool UnLoadForggoten(double threshold)
    {
        bool isForgotten = Clock.RealNow - lastContact > threshold * 60;
        if (isForgotten)
            UnLoad();
        return isForgotten;
    }

    /// <summary>
    /// Drops the reference. Bitmaps rendered from the texture are evicted when space is needed.
    /// </summary>
    public void UnLoad() => texture = null;

    async Task Load(string path)
    {
        try
        {
            texture = await Resources.LoadAsync<Texture>(path);
        }
        finally
        {
            nowLoading = false;
        }
    }
}
