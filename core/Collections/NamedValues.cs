/*
 * Pairs a name with an item, and gives four closed dictionary types short names without adding
 * behaviour.
 */
namespace MorvellanCore;

public record struct SArrayElement<T>(string name, T item);

public class StringStringDic : Dictionary<string, string>;

public class StringIntDic : Dictionary<string, int>;

public class StringLongDic : Dictionary<string, long>;

public class IntIntDic : Dictionary<int, int>;
