
namespace MorvellanCore;

/// A picture that is loaded in the background and remembers when it was last asked for.
public class TextureLoadBlock
{
    Texture? texture;
    double lastContact = Clock.RealNow;

    public TextureLoadBlock(string path) => Load(path).Forget();

    public bool nowLoading { get; private set; } = true;

    /// null while it is loading and when there is none
    public Texture? GetTexture()
    {
        lastContact = Clock.RealNow;
        return texture;
    }

    /// lets go of it when nobody has asked for it for so many minutes
    public bool UnLoadForggoten(double threshold)
    {
        bool isForgotten = Clock.RealNow - lastContact > threshold * 60;
        if (isForgotten)
            UnLoad();
        return isForgotten;
    }

    /// The bitmaps that were drawn from it go by themselves when room is needed.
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
