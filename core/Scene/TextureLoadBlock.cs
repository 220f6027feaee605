namespace MorvellanCore;

/// <summary>
/// A picture that is loaded in the background and remembers when it was last asked for.
/// </summary>
public class TextureLoadBlock
{
    Texture? texture;
    double lastContact = Clock.RealNow;

    public TextureLoadBlock(string path) => Load(path).Forget();

    public bool nowLoading { get; private set; } = true;

    /// <summary>null while it is loading and when there is none</summary>
    public Texture? GetTexture()
    {
        lastContact = Clock.RealNow;
        return texture;
    }

    /// <summary>lets go of it when nobody has asked for it for so many minutes</summary>
    public bool UnLoadForggoten(double threshold)
    {
        bool isForgotten = Clock.RealNow - lastContact > threshold * 60;
        if (isForgotten)
            UnLoad();
        return isForgotten;
    }

    /// <summary>The bitmaps that were drawn from it go by themselves when room is needed.</summary>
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
