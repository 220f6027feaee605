namespace MorvellanLogic;

/// <summary>Sets up a new run, with or without a screen.</summary>
public static class NewRun
{
    static readonly string[] costumeSpells = ["Fireball", "Shield", "DefaultScaldAttack"],
        defaultSpellPage = ["Fireball", "Fireball", "Shield", "Shield"];

    /// <summary>Replaces the current run. The gateway level is -1 outside the gateway.</summary>
    public static void Start(int difficulty, int gatewayLevel)
    {
        CreatePlayer(difficulty, gatewayLevel);
        Deal();
    }

    /// <summary>After this step the player may still change the options and the bans.</summary>
    public static void CreatePlayer(int difficulty, int gatewayLevel)
    {
        PlayerJourney.StartGame(new PlayerCostume { spells = [.. costumeSpells] });
        Player.GenerateGameId();
        Player.SetSeasonId();
        Player.SetDifficulty(difficulty, gatewayLevel);
        PlayerJourney.SetStartSpellList([
            .. costumeSpells.Concat(defaultSpellPage).Select(SpellDef.GetKey),
        ]);
    }

    /// <summary>Fills the pools, the spell book and the decks of camps and events.</summary>
    public static void Deal()
    {
        PoolManager.ResetPool(
            [.. PlayerJourney.GetBanSpellList()],
            [.. PlayerJourney.GetBanRelicList()],
            clearOnly: false
        );
        foreach (int key in PlayerJourney.GetStartSpellList().Skip(costumeSpells.Length))
            AddStartSpell(key);
        CampData.Init();
        SpecialEventManager.Init();
    }

    /// <summary>Replaces the current run with the player that a prologue stage describes.</summary>
    public static void StartPrologue(Stage stage)
    {
        Player.Clear();
        Player.Instance = new()
        {
            health = stage.PlayerHP[0],
            healthMax = stage.PlayerHP[1],
            etherCount = stage.NumOfEther,
            spells = [.. stage.SpellIds.Select(SpellDef.GetKey)],
            relics =
            [
                .. stage.RelicIds.Select(relic =>
                    (RelicDef.GetKey(relic), RelicManager.GetInfo(relic).initValue)
                ),
            ],
        };
        if (stage.Seed > 0)
            Player.Instance.randomGenerator.Reset(stage.Seed, stage.OverrideRnds);
        Player.SetDifficulty(-1, -1);
        foreach (int id in stage.DifficultyOptionIds)
            Player.AddOption(DifficultyDef.keys[id]);
        PoolManager.ResetPool([], [], clearOnly: true);
        Player.Instance.InvokeAll();
    }

    static void AddStartSpell(int key)
    {
        if (key < 1 || !SpellManager.TryGetInfo(key, out var spell))
            return;
        if (spell.reference is { } plain)
            PoolManager.RemoveSpell(plain);
        PoolManager.RemoveSpell(spell.name);
        Player.Instance!.spells.Add(key);
    }
}
