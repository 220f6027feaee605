namespace MorvellanUI;

partial class PopupLoadout
{
    readonly PaperButton done = new()
    {
        Size = (420, 104),
        Term = "Loadout/#Done",
        Paper = ButtonPaper.Lamp,
    };

    protected override Node Page =>
        field ??= new FullPage(titleTerm, ["key", "ethericKey"], [Panel], done);
}
