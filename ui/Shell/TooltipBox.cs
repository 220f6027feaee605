using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI.Kit;
using MorvellanUI.Monsters;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI;

/// One card that explains one thing.
public sealed partial class TooltipBox : Node
{
    const string Nothing = "Common/#NULL";

    /// whose thing it is
    public new Character? Owner { get; private set; }

    /// the buffs that its text speaks of
    public IReadOnlyList<EBuff> Buffs { get; private set; } = [];

    /// whether its text names what only some readers know
    public bool SpeaksOfPiercing =>
        Terms.Find(desc.Term) is { } text
        && (text.Contains("shield_ignoring_damage") || text.Contains("관통공격"));

    TextParameters Texts => TextParameters.On(this);

    /// the cards of a strip, in the order of its kinds
    public static IEnumerable<TooltipBox> For(
        STooltip info,
        bool replaceNegativeValue,
        bool hideIconValue
    )
    {
        foreach (var (buff, value) in info.buffs)
        {
            var owner = info.buffOwners.GetValueOrDefault(buff, CharacterPlayer.Instance);
            yield return Card(it => it.SetBuff(buff, owner, value, replaceNegativeValue, hideIconValue));
        }
        foreach (var (relic, (value, isDisabled)) in info.relics)
            yield return Card(it => it.SetRelic(relic, value, true, isDisabled));
        foreach (string spell in info.spells)
            yield return Card(it => it.SetSpell(spell));
        foreach (var (type, value, repeat) in info.intentions)
            yield return Card(it => it.SetIntention(type, value, repeat));
        foreach (var (id, rank) in info.runes)
            yield return Card(it => it.SetRune(id, rank));
        foreach (var (type, snackGrade) in info.snacks)
            yield return Card(it => it.SetSnack(type, snackGrade));
        foreach (string character in info.characterIds)
            yield return Card(it => it.SetEnemy(character));
        foreach (string keyword in info.keywords)
            yield return Card(it => it.SetKeyword(keyword));

        static TooltipBox Card(Action<TooltipBox> fill)
        {
            var card = new TooltipBox();
            fill(card);
            return card;
        }
    }

    public void SetBuff(
        EBuff buff,
        Character? owner,
        int value,
        bool replaceNegativeValue = false,
        bool hideIconValue = false
    )
    {
        Owner = owner;
        if (!BuffManager.TryGetInfo(buff, out var info))
            return;
        Tell(info.GetLocalizedNameTerm(), info.GetLocalizedDescTerm(), value);
        Texts.SetBuff(info, owner, hidesNegative: replaceNegativeValue);
        var tab = Put(new BuffIcon { Size = (56, 56), IsHarmful = info.isDebuff });
        tab.Picture.Texture = Textures.Find($"Buff/{buff}");
        tab.Value.Text = hideIconValue || !info.showValue ? "" : $"{value}";
        SpeakOf(info.buffs);
    }

    /// A value below 0 stands for the one that the relic begins with.
    public void SetRelic(string relic, int value = -1, bool showDropType = false, bool isDisabled = false)
    {
        Owner = CharacterPlayer.Instance;
        if (!RelicManager.TryGetInfo(relic, out var info))
        {
            Tell(Nothing, Nothing, 0);
            SpeakOf(null);
            return;
        }
        value = value < 0 ? info.initValue : value;
        Tell(info.GetLocalizedNameTerm(), info.GetLocalizedDescTerm(), value);
        Texts.SetRelic(info);
        name.Text = Terms.Translate(info.GetLocalizedNameTerm()) + (showDropType ? DropType(info) : "");
        if (isDisabled)
            desc.Text += " (Disabled)";
        var cell = Put(new RelicCell { Size = (IconSide, IconSide), Interactable = false });
        cell.Picture.Path = $"Relic/{relic}";
        cell.Picture.Lit = !isDisabled;
        cell.Value.Text = info.showType == SRelic.EShowType.Never ? "" : $"{value}";
        SpeakOf(info.buffs);
    }

    public void SetSpell(string spell)
    {
        Owner = CharacterPlayer.Instance;
        Tell(Nothing, Nothing, 0);
        var card = Put(new SpellCard());
        card.Show(new(spell));
        Buffs = SpellManager.GetInfo(spell).buffs ?? [];
    }

    public void SetIntention(EEnemyActionType type, int value, int repeat)
    {
        string key = type == 0 ? "Unknown" : $"{type}";
        Tell($"Intention/#Intention_{key}_Name", $"Intention/#Intention_{key}_Desc", value);
        if (type != 0)
        {
            Texts.Set("X", $"{value}");
            Texts.Set("Y", $"{repeat}");
        }
        Put(new IntentionTag { Scale = (.8f, .8f) }).Show(type);
    }

    public void SetEnemy(string characterId)
    {
        Tell($"Enemy/#Enemy_{characterId}_Name", $"Enemy/#Enemy_{characterId}_Description", 0);
        tooltipBtn.Active = false;
    }

    public void SetKeyword(string keyword)
    {
        Owner = CharacterPlayer.Instance;
        (name.Term, desc.Term) = ($"Keyword/{keyword}_Title", $"Keyword/{keyword}_Desc");
    }

    public void SetRune(string? id, int rank) { }

    public void SetSnack(ESnack type, int grade) { }

    /// opens what its text speaks of beside it or, with an overlay, in its place
    public void ShowTooltip(bool setOverlay)
    {
        if (setOverlay)
            TooltipManager.ClearTooltips();
        TooltipManager.Instance?.ShowSubTooltips(this, setOverlay);
    }

    public void Close() => TooltipManager.ClearTooltips();

    protected override void OnCreate() => tooltipBtn.Clicked += () => ShowTooltip(false);

    void Tell(string nameTerm, string descTerm, int value)
    {
        name.Term = nameTerm;
        desc.Term = Terms.Has(descTerm) ? descTerm : "Common/#Tooltip_Missing";
        Texts.Set("OBJECT", descTerm);
        Texts.Set("VALUE", $"{value}");
    }

    void SpeakOf(IReadOnlyList<EBuff>? buffs)
    {
        Buffs = buffs ?? [];
        tooltipBtn.Active = TooltipManager.GetSubTooltips(this).HasContent();
    }

    static string DropType(SRelic relic)
    {
        var (colour, label) = relic.dropType switch
        {
            EDropType.Top => ("#F4B801", "Common/#Droptype_Top"),
            EDropType.Mid => ("#01AAE7", "Common/#Droptype_Mid"),
            EDropType.Low => ("white", "Common/#Droptype_Low"),
            _ => ("#6DA845", relic.isSnackRelic ? "Snack_UI/#Snack" : "Common/#Droptype_Special"),
        };
        return $" <color={colour}>({Terms.Translate(label)})</color>";
    }
}
