namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>The index of the option with this text, or -1.</summary>
    public static int FindItemIndex(DropDown dropDown, string str) =>
        dropDown.Options.ToList().FindIndex(option => option.ToString() == str);

    /// <summary>The text of the option, or "" if the index is past the last one.</summary>
    public static string GetStringAtIndex(DropDown dropDown, int index) =>
        index < dropDown.Options.Count ? dropDown.Options[index].ToString() : "";
}
