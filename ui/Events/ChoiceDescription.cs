using static MorvellanLogic.SpecialEventAction;

namespace MorvellanUI;

/// <summary>Derives a choice's text parameters, tooltip and picture from its definition.</summary>
static class ChoiceDescription
{
    const string NameColour = "#0000aa",
        LossColour = "#cc2222",
        GainColour = "#228822";

    /// <summary>The picture for a gain whose key or tag starts with the prefix.</summary>
    static readonly (string Prefix, string Picture)[] gainPictures =
    [
        (EventTag.RepeatLastCombat, "Choice/Fight"),
        (EventTag.MoveTileToElit, "Map/Elite"),
        (EventTag.MoveToLake, "Map/Lotus"),
        (EventTag.MoveTileToLake, "Choice/Waves"),
        (EventTag.MoveToTresure, "Map/Chest"),
        ("Relic", "Reward/Relic"),
        ("SpellTop", "Choice/GrandSpell"),
        ("Spell", "Choice/Spell"),
        ("Reinforce", "Choice/Strengthen"),
        ("Decompose", "Choice/Ether"),
        ("Ether", "Choice/Ether"),
        ("Gold", "Goods/gold"),
        ("HealthMax", "Goods/maxhp"),
        ("Health", "Goods/hp"),
        (Item.PushDownBlackMist, "Choice/Mist"),
    ];

    public static IEnumerable<(string Name, string Text)> Parameters(
        SpecialEventAction action,
        SpecialEventRuntime? played
    )
    {
        var results = action.Results ?? [];
        List<(string, string)> parameters =
        [
            .. Losses("Pay_", action.Pay),
            .. Gains("", results.FirstOrDefault()?.Reward),
            ("Dissolved", Coloured($"{PlayerJourney.EtherGained(1)}", GainColour)),
        ];
        foreach (var (i, result) in results.Index())
            parameters.AddRange([
                ($"Possibility{i}", $"{result.Possibility}"),
                .. Gains($"Reward{i}_", result.Reward),
                .. Losses($"Penalty{i}_", result.Penalty),
            ]);
        return parameters;

        IEnumerable<(string, string)> Gains(string prefix, Item? item) =>
            item == null ? [] : Describe(prefix, item, item.GetArrivingCounts(played), GainColour);

        IEnumerable<(string, string)> Losses(string prefix, Item? item) =>
            item == null ? [] : Describe(prefix, item, item.GetPenaltyCounts(played), LossColour);
    }

    /// <summary>Explains the spells and relics that the outcomes name.</summary>
    public static STooltip Tooltip(SpecialEventAction action)
    {
        var tooltip = new STooltip();
        var items = (action.Results ?? []).SelectMany(r => new[] { r.Reward, r.Penalty });
        foreach (var item in items.OfType<Item>())
        {
            foreach (string relic in item.Relics ?? [])
                if (RelicManager.TryGetInfo(relic, out var info))
                    tooltip.relics[relic] = (info.initValue, false);
            if (item.SetRelicStack is var (stacked, value))
                tooltip.relics[stacked] = (value, false);
            var converted = (item.ConvertSpellsAll ?? [])
                .Where(pair => !pair.From.Contains(SSpellInfo.Reinforced))
                .SelectMany(pair => new[] { pair.From, pair.To });
            tooltip.spells.AddRange([
                .. (item.Spells ?? []).Concat(converted).Except(tooltip.spells),
            ]);
        }
        return tooltip;
    }

    /// <summary>A die for a gamble; otherwise the thing that the choice is taken for.</summary>
    public static string Picture(SpecialEventAction action)
    {
        if (action.Results is [_, _, ..])
            return "Choice/Chance";
        var gain = action.Results?.FirstOrDefault()?.Reward ?? new();
        if ((gain.Relics?.FirstOrDefault() ?? gain.SetRelicStack?.RelicName) is { } relic)
            return $"Relic/{relic}";
        if (
            (gain.Spells?.FirstOrDefault() ?? gain.ConvertSpellsAll?.FirstOrDefault()?.To) is
            { } spell
        )
            return $"Textures/Spells/{SSpellInfo.BaseOf(spell)}";
        string[] keys = [.. gain.Events ?? [], .. gain.Counts?.Keys.ToArray() ?? []];
        return keys.SelectMany(key => gainPictures.Where(row => key.StartsWith(row.Prefix)))
                .FirstOrDefault()
                .Picture
            ?? "Choice/Onward";
    }

    static IEnumerable<(string, string)> Describe(
        string prefix,
        Item item,
        IEnumerable<(string Key, int Amount)> counts,
        string colour
    )
    {
        foreach (var (i, spell) in (item.Spells ?? []).Index())
            yield return ($"{prefix}Spells{i}", SpellName(spell));
        foreach (var (i, relic) in (item.Relics ?? []).Index())
            yield return ($"{prefix}Relics{i}", RelicName(relic));
        foreach (var (i, relic) in (item.RelicsOR ?? []).Index())
            yield return ($"{prefix}RelicsOR{i}", RelicName(relic));
        foreach (var (key, amount) in counts)
            yield return (prefix + key, Coloured($"{amount}", colour));
        foreach (var (i, pair) in (item.ConvertSpellsAll ?? []).Index())
        {
            yield return ($"{prefix}ConvertSpellsAll{i}_From", SpellName(pair.From));
            yield return ($"{prefix}ConvertSpellsAll{i}_To", SpellName(pair.To));
        }
        if (item.SetRelicStack is var (stacked, value))
        {
            yield return ($"{prefix}SetRelicStack_Relic", RelicName(stacked));
            yield return ($"{prefix}SetRelicStack_Value", Coloured($"{value}", colour));
        }
    }

    static string SpellName(string spell) =>
        Coloured($"{{[{SpellManager.GetLocalizedNameTerm(spell)}]}}", NameColour);

    static string RelicName(string relic) =>
        Coloured($"{{[Relic/#Relic_{relic}_Name]}}", NameColour);

    static string Coloured(string text, string colour) => $"<color={colour}>{text}</color>";
}
