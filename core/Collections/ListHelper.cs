/*
 * Reads, removes and resizes at the ends of a list. Back, Front and both pops index it directly
 * and throw if it is empty, so check IsEmpty first, which also accepts null.
 */
namespace MorvellanCore;

/// <summary>Helpers for using a list as a stack, a queue or a resizable array.</summary>
public static class ListHelper
{
    public static T Back<T>(List<T> list) => list[^1];

    public static T Front<T>(List<T> list) => list[0];

    public static bool IsEmpty<T>(List<T>? list) => list is null or [];

    public static T PopBack<T>(List<T> list) => Pop(list, list.Count - 1);

    public static T PopFront<T>(List<T> list) => Pop(list, 0);

    static T Pop<T>(List<T> list, int position)
    {
        var item = list[position];
        list.RemoveAt(position);
        return item;
    }

    /// <summary>
    /// Cuts off the end or pads it with default values: [1, 2] resized to 4 becomes [1, 2, 0, 0].
    /// </summary>
    public static void Resize<T>(List<T?> list, int size)
    {
        if (list.Count > size)
            list.RemoveRange(size, list.Count - size);
        else
            list.AddRange(new T?[size - list.Count]);
    }
}
