namespace MorvellanLogic;

public static class RuneDef
{
    public const int KEY_UNKNOWN = 99;
}
