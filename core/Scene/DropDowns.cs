
namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// -1 when no option has this text
    public static int FindItemIndex(DropDown dropDown, string str) =>
        dropDown.Options.ToList().FindIndex(option => option.ToString() == str);

    /// "" beyond the last option
    public static string GetStringAtIndex(DropDown dropDown, int index) =>
        index < dropDown.Options.Count ? dropDown.Options[index].ToString() : "";
}
