namespace MorvellanUI;

partial class ViewManager
{
    /// <summary>how to make each popup, by its name</summary>
    public static readonly Dictionary<string, Func<PopupBase>> Catalogue = new()
    {
        ["PopupNotice"] = () => new PopupNotice(),
        ["GMNotice"] = () => new PopupNotice(),
        ["NoticeNo"] = () => new PopupNoticeNo(),
        ["NoticeGet"] = () => new PopupNoticeGet(),
        ["NoticeLose"] = () => new PopupNoticeGet(isLoss: true),
        ["YesNo"] = () => new PopupYesNo(),
        ["MyTurn"] = () => new TurnBanner("ViewCombat/#MyTurn", "ViewCombat/#Round"),
        ["EnemyTurn"] = () => new TurnBanner("ViewCombat/#EnemyTurn"),
        ["CombatStart"] = () => new TurnBanner("ViewCombat/#Start"),
        ["CombatStartElite"] = () => new TurnBanner("ViewCombat/#StartElite"),
        ["CombatStartBoss"] = () => new TurnBanner("ViewCombat/#StartBoss"),
        ["CombatEnd"] = () => new TurnBanner("ViewCombat/#End"),
        ["CombatEndElite"] = () => new TurnBanner("ViewCombat/#EndElite"),
        ["CombatEndBoss"] = () => new TurnBanner("ViewCombat/#EndBoss"),
        ["CombatEndDefeat"] = () => new TurnBanner("ViewCombat/#EndDefeat"),
        ["SpellSelector"] = () => new PopupSpellSelector(),
        ["ElementSelector"] = () => new ElementSelector(),
        ["InventoryCombat"] = () => new PopupInventoryCombat(),
    };
}
