/*
 * Numbers monsters by their place in one word list and translates between name and number, with a
 * fallback for unknown input either way.
 */
namespace MorvellanLogic;

/// <summary>
/// The numeric keys that identify monsters in saves and lists. They must never change.
/// </summary>
public static class EnemyDef
{
    public const int KEY_UNKNOWN = 9999;

    public static readonly BiDictionary<string, int> keys = [];

    static EnemyDef()
    {
        const string names = """
            Nono Chocho Ggot Pyogo Gasi Syasya Bimann Dudu Bamn Chung Bulsae Ikki Horong Dandan Mogi
            Sung-i Sikko SikkoJr Gaegul Haefal Gaori Poktan Nakji Mushi Nochogopyo Samchim Gusal
            Delgam Gumungu Nalshi Geom Gum Dok DokJr Goo Mul Hon HonJr Bul BulsaeBoss Horong_Prolog
            """;
        // The count is read before the add, so Nono gets 1 and Chocho 2; inserting or removing a
        // name shifts the later numbers.
        foreach (string name in Catalogue.Words(names))
            keys.Add(name, keys.Count + 1);
    }

    public static int GetKey(string key) => keys.TryGetValue(key, out int id) ? id : KEY_UNKNOWN;

    public static string GetKey(int id) => keys.TryGetValue(id, out string? key) ? key : "None";
}
