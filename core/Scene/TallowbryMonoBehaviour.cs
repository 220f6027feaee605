namespace MorvellanCore;

/// <summary>
/// A part of a screen that knows its own parts by name. Its layout fills the dictionaries.
/// </summary>
public class TallowbryMonoBehaviour : Node
{
    public readonly StringGameObjectDic gameObjects = [];
    public readonly StringImageDic images = [];
    public readonly StringRawImageDic rawImages = [];
    public readonly StringButtonDic buttons = [];
    public readonly StringTexDic textures = [];
    public readonly StringTMPDic texts = [];
    public readonly StringStringDic strings = [];

    /// <summary>
    /// Waits that were given its token end with cancellation when this is destroyed.
    /// </summary>
    public readonly CancellationTokenSource AwaitCanceller = new();

    public TallowbryMonoBehaviour() => Gone.Register(AwaitCanceller.Cancel);
}
