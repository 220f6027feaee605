using static MorvellanLogic.UnlockManager;

namespace MorvellanUI;

/// <summary>A spell in the collection.</summary>
public sealed class LibraryPageItem(SSpellInfo info)
    : LibraryItem(info.name, info.GetLocalizedNameTerm(), info.GetLocalizedDescTerm())
{
    SSpellInfo Info => info;

    public override LibraryStatus Status =>
        new(
            IsUnlockedSpell(Id),
            GetUnlockConditionSpell(Id),
            GetUseAreaSpell(Id),
            GetAppearenceSpell(Id)
        );

    public override RewardWrapping Wrapping
    {
        get
        {
            var (main, deep, light) = info.type.Element.Tones;
            // The window is dark, because most pictures have the colour of their spell.
            return new(Mix(main, deep, .45f), Mix(deep, Ink, .5f), Mix(light, main, .4f));
        }
    }

    public override STooltip Mentions
    {
        get
        {
            var mentions = new STooltip();
            mentions.AddMentionsOf(new(Id));
            return mentions;
        }
    }

    public override (int, int) Place => ((int)info.type, (int)info.SpellLevel);

    public static LibraryGrid<LibraryPageItem> Tab() =>
        new(
            ELibraryTab.Spells,
            SpellManager
                .AllSpells.Select(SpellManager.GetInfo)
                .Where(static spell =>
                    spell is { dropType: not EDropType.Deprecated, SnackId: ESnack.None }
                )
                .Select(static spell => new LibraryPageItem(spell)),
            new(
                [
                    "Loadout/#AllColours",
                    "Loadout/#Red",
                    "Loadout/#Blue",
                    "Loadout/#Yellow",
                    "Loadout/#Passive",
                ],
                static (item, code) => code == 0 || (int)item.Info.type == code - 1
            ),
            LibraryFilter<LibraryPageItem>.Locked,
            LibraryFilter<LibraryPageItem>.UseArea,
            new(
                ["Library/#Plain", "Library/#Strengthened"],
                static (item, code) => item.Id.Contains(SSpellInfo.Reinforced) == (code != 0)
            )
        );

    public override void SetNumbers(TextParameters texts) =>
        texts.SetSpell(new(Id), forCombat: false);

    public override void Decorate(LibraryCell cell)
    {
        (cell.Picture.Path, cell.Tier.Tier) = (info.PicturePath, (CardTier)info.SpellLevel);
        cell.ShowCost(info);
    }
}

/// <summary>A relic in the collection.</summary>
public sealed class LibraryRelicItem(SRelic info)
    : LibraryItem(info.name, info.GetLocalizedNameTerm(), info.GetLocalizedDescTerm())
{
    const int SpecialCode = 4;

    public override LibraryStatus Status =>
        new(
            IsUnlockedRelic(Id),
            GetUnlockConditionRelic(Id),
            GetUseAreaRelic(Id),
            GetAppearenceRelic(Id)
        );

    public override RewardWrapping Wrapping => RewardWrapping.OfRelic(info.dropType);

    public override STooltip Mentions =>
        TooltipManager.GetSubTooltips(info.buffs ?? [], DescTerm, CharacterPlayer.Instance);

    public override (int, int) Place => ((int)info.dropType, 0);

    /// <summary>The option of the tier filter that shows this relic.</summary>
    int TierCode =>
        info.dropType switch
        {
            EDropType.Low or EDropType.Mid or EDropType.Top => (int)info.dropType,
            EDropType.Start or EDropType.Special => SpecialCode,
            _ => 0,
        };

    CardTier Tier =>
        info.dropType switch
        {
            EDropType.Top => CardTier.Top,
            EDropType.Mid => CardTier.Middle,
            _ => CardTier.Common,
        };

    int Value =>
        Id switch
        {
            RelicId.BasicStatsPower => ClientData.BonusPower,
            RelicId.BasicStatsResist => ClientData.BonusResist,
            "BasicStatsHealth" => ClientData.BonusHealth,
            _ => info.initValue,
        };

    public static LibraryGrid<LibraryRelicItem> Tab() =>
        new(
            ELibraryTab.Relics,
            Relic.infos.Where(IsListed).Select(static relic => new LibraryRelicItem(relic)),
            new(
                [
                    "Loadout/#AllTiers",
                    "Common/#Droptype_Low",
                    "Common/#Droptype_Mid",
                    "Common/#Droptype_Top",
                    "Common/#Droptype_Special",
                ],
                static (item, code) => code == 0 || item.TierCode == code
            ),
            LibraryFilter<LibraryRelicItem>.Locked,
            LibraryFilter<LibraryRelicItem>.UseArea
        );

    public override void SetNumbers(TextParameters texts) => texts.SetRelic(info);

    public override void Decorate(LibraryCell cell)
    {
        (cell.Picture.Path, cell.Tier.Tier) = ($"Relic/{Id}", Tier);
        cell.Counter.Text = info.showType == SRelic.EShowType.Never ? "" : $"{Value}";
    }

    static bool IsListed(SRelic relic) =>
        relic is { dropType: not EDropType.Deprecated, isSnackRelic: false }
        && (
            !relic.name.StartsWith(Goods.PetPrefix, StringComparison.Ordinal)
            || Enum.TryParse(relic.name[Goods.PetPrefix.Length..], out EPet pet) && IsAvailable(pet)
        );

    static bool IsAvailable(EPet pet)
    {
        bool isAvailable = PetConfig.IsAvailable(pet);
        Log.Info($"petId: {isAvailable}");
        return isAvailable;
    }
}

/// <summary>A buff in the collection. Buffs are never locked.</summary>
public sealed class LibraryBuffItem(SBuff info)
    : LibraryItem($"{info.self}", info.GetLocalizedNameTerm(), info.GetLocalizedDescTerm())
{
    bool IsDebuff => info.isDebuff;

    public override RewardWrapping Wrapping =>
        IsDebuff ? RewardWrapping.Boss : RewardWrapping.Spell;

    public override STooltip Mentions =>
        TooltipManager.GetSubTooltips(info.buffs ?? [], DescTerm, CharacterPlayer.Instance);

    public static LibraryGrid<LibraryBuffItem> Tab() =>
        new(
            ELibraryTab.Buffs,
            BuffManager.AllBuffs.Select(static buff => new LibraryBuffItem(
                BuffManager.GetInfo(buff)
            )),
            new LibraryFilter<LibraryBuffItem>(
                ["Library/#AllBuffs", "Library/#Buffs", "Library/#Debuffs"],
                static (item, code) => code == 0 || item.IsDebuff == (code == 2)
            )
        );

    public override void SetNumbers(TextParameters texts) =>
        texts.SetBuff(info, CharacterPlayer.Instance, hidesNegative: true);

    public override void Decorate(LibraryCell cell)
    {
        cell.Picture.Path = $"Buff/{Id}";
        cell.ShowBuffIcon(info.self);
    }
}

/// <summary>An event in the collection. One that has been met can be read again.</summary>
public sealed class LibraryEventItem(SpecialEvent specialEvent)
    : LibraryItem(specialEvent.EventName, specialEvent.GetTitleTerm(), specialEvent.GetDescTerm())
{
    public override LibraryStatus Status =>
        new(
            IsUnlockedEvent(Id),
            GetUnlockConditionEvent(Id),
            GetUseAreaEvent(Id),
            GetAppearenceEvent(Id)
        );

    public override RewardWrapping Wrapping => RewardWrapping.Sapphire;

    public override Action? Open => State == CellState.Known ? ShowPopup : null;

    public static LibraryGrid<LibraryEventItem> Tab() =>
        new(
            ELibraryTab.Events,
            SpecialEventManager
                .AllEvents.Where(static it => !it.HideInLibrary)
                .Select(static it => new LibraryEventItem(it)),
            LibraryFilter<LibraryEventItem>.Locked,
            new(
                ["Library/#AllUses", "Library/#Challenge", "Common/#Level6"],
                static (item, code) =>
                    code switch
                    {
                        0 => true,
                        1 => item.Status.UseArea == EBookUseArea.OnlyChallengeMode
                            || item.Status.Condition.Name == WinDifficulty,
                        _ => item.Status.UseArea == EBookUseArea.GatewayLevel,
                    }
            )
        )
        {
            Columns = 2,
        };

    public override void SetNumbers(TextParameters texts)
    {
        foreach (var (name, value) in specialEvent.TempValues ?? [])
            texts.Set(name, $"{value}");
    }

    public override void Decorate(LibraryCell cell)
    {
        if (State == CellState.Known)
            cell.ShowScene(specialEvent.PictureName);
        else
            cell.Picture.Path = "Map/Map";
    }

    void ShowPopup() => ViewManager.Show<SpecialEventView>().SetReplica(specialEvent);
}

/// <summary>
/// A monster in the collection. Until it is met, it shows only its name, kind and description.
/// </summary>
public sealed class LibraryMonsterItem(Monster monster)
    : LibraryItem(
        monster.MonsterKey,
        $"Enemy/#Enemy_{monster.MonsterKey}_Name",
        $"Enemy/#Enemy_{monster.MonsterKey}_Description"
    )
{
    EEnemyType Type => monster.Type;

    public override CellState State =>
        IsUnlockedMonster(Id) == EUnlockState.Lock ? CellState.Unseen : CellState.Known;

    public override RewardWrapping Wrapping =>
        Type switch
        {
            EEnemyType.Boss => RewardWrapping.Boss,
            EEnemyType.Elite => RewardWrapping.Violet,
            _ => RewardWrapping.Spell,
        };

    public override (int, int) Place => (monster.Level, 0);

    public override STooltip Mentions =>
        State == CellState.Known ? new() { keywords = ["BaseHealth"] } : new();

    public override bool SortsByTitle => false;

    public static LibraryGrid<LibraryMonsterItem> Tab() =>
        new(
            ELibraryTab.Monsters,
            EnemyManager
                .AllEnemies.Select(EnemyManager.GetMonster)
                .OfType<Monster>()
                .Where(static it => !it.HideInLibrary)
                .Select(static it => new LibraryMonsterItem(it)),
            new LibraryFilter<LibraryMonsterItem>(
                [
                    "Library/#AllMonsters",
                    "Enemy/#EnemyType_Normal",
                    "Enemy/#EnemyType_Elite",
                    "Enemy/#EnemyType_Boss",
                ],
                static (item, code) => code == 0 || (int)item.Type == code
            )
        );

    public override void Decorate(LibraryCell cell)
    {
        bool isMet = State == CellState.Known;
        if (MonsterPicture.All.TryGetValue(Id, out var picture))
            cell.ShowMonster(picture, isMet);
        string grade = Type == EEnemyType.None ? "" : $"{{[Enemy/#EnemyType_{Type}]}}\n",
            stats = isMet
                ? $"Lv.{monster.Level} · HP: {monster.Health.DefaultIfEmpty().Max()}"
                : "Lv. ? · HP: ?";
        cell.Facts.Set("TEXT", grade + stats);
        cell.Facts.Term = "Common/#SimpleText";
    }
}
