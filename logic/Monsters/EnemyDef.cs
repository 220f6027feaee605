namespace MorvellanLogic;

public static class EnemyDef
{
    public const int KEY_UNKNOWN = 9999;

    public static int GetKey(string key) => KEY_UNKNOWN;

    public static string GetKey(int id) => "None";
}
