namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>-1 when no option has this text</summary>
    public static int FindItemIndex(DropDown dropDown, string str) =>
        dropDown.Options.ToList().FindIndex(option => option.ToString() == str);

    /// <summary>"" beyond the last option</summary>
    public static string GetStringAtIndex(DropDown dropDown, int index) =>
        index < dropDown.Options.Count ? dropDown.Options[index].ToString() : "";
}
