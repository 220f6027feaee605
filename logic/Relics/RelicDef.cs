namespace MorvellanLogic;

public static class RelicDef
{
    public const int KEY_UNKNOWN = 9999;

    public static int GetKey(string relic) => KEY_UNKNOWN;
}
