namespace MorvellanCore;

/// <summary>
/// A screen element that looks up its parts by name. Its layout fills the dictionaries.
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
    /// Cancelled when this node is destroyed, which ends the waits that use its token.
    /// </summary>
    public readonly CancellationTokenSource AwaitCanceller = new();

    public TallowbryMonoBehaviour() => Gone.Register(AwaitCanceller.Cancel);
}
