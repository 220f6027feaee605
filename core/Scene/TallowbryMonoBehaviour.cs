
namespace MorvellanCore;

/// A part of a screen that knows its own parts by name. Its layout fills the dictionaries.
public class TallowbryMonoBehaviour : Node
{
    public readonly StringGameObjectDic gameObjects = [];
    public readonly StringImageDic images = [];
    public readonly StringRawImageDic rawImages = [];
    public readonly StringButtonDic buttons = [];
    public readonly StringTexDic textures = [];
    public readonly StringTMPDic texts = [];
    public readonly StringStringDic strings = [];

    /// Waits that were given its token end with cancellation when this is destroyed.
    public readonly CancellationTokenSource AwaitCanceller = new();

    public TallowbryMonoBehaviour() => Gone.Register(AwaitCanceller.Cancel);
}
