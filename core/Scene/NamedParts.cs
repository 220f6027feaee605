/*
 * Gives names to dictionaries that look up nodes, pictures, labels and other parts by string; the
 * image and raw image variants both hold Picture values.
 */
namespace MorvellanCore;

public class StringGameObjectDic : Dictionary<string, Node>;

public class StringImageDic : Dictionary<string, Picture>;

public class StringRawImageDic : Dictionary<string, Picture>;

public class StringTMPDic : Dictionary<string, Label>;

public class StringButtonDic : Dictionary<string, Button>;

public class StringTexDic : Dictionary<string, Texture>;

public class StringParticleDic : Dictionary<string, Burst>;

public class StringMaterialDic : Dictionary<string, Material>;
