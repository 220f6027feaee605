using MorvellanEngine;
using MorvellanLogic;
using MorvellanUI;

namespace Morvellan.Gallery;

public static class Shell
{
    /// a screen with something on it, over which this opens once it stands
    static Node Open(Action<ViewManager> show, string language = Terms.English)
    {
        Terms.Language = language;
        var views = new ViewManager { Views = [new Board(), Popups.Event()] };
        views.Add(new Opening(() => show(views)));
        return views;
    }

    sealed class Opening(Action act) : Component
    {
        protected override void OnStart() => act();
    }

    static readonly STooltip twelve = new()
    {
        buffs = BuffManager.AllBuffs.Skip(3).Take(12).ToDictionary(buff => buff, _ => 3),
    };

    static Node Tip(Vec2 at, STooltip info, string language = Terms.English) =>
        Open(
            views =>
            {
                var focus = views.Add(new Node { At = at, Size = (70, 70) });
                TooltipManager.Instance!.ShowTooltipStruct(info, focus);
            },
            language
        );

    public static Node TooltipTwelve() => Tip((540, 400), twelve);

    public static Node TooltipTwelveKorean() => Tip((540, 1400), twelve, "ko");

    public static Node TooltipLeft() =>
        Tip((50, 300), new() { buffs = { [EBuff.BloodyShield] = 12 }, relics = { ["Potato"] = (3, false) } });

    public static Node TooltipRight() =>
        Tip((1020, 1700), new() { intentions = { (EEnemyActionType.Attack, 12, 3), (0, 0, 0) }, keywords = { "관통" } });

    public static Node TooltipSpell() => Tip((300, 700), new() { spells = { "GrowingFlame" } });
}
