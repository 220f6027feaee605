using System.Text.Json;
using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>An account that fills every list of the game.</summary>
public static class FullAccount
{
    const int RivalCount = 100,
        LetterCount = 30,
        RunCount = 40;

    public static TestAccount SignIn(Headless game)
    {
        var account = new TestAccount(game, Fill, WriteOperatorFile());
        for (int i = 0; i < RivalCount; i++)
            account.AddRival($"Rival {i}", 15_000 - i * 110, prepare: rival => Dress(rival, i));
        account.Rank(9310);
        SampleRecords.StoreHistory(RunCount);
        FillCollection();
        return account;
    }

    static void FillCollection()
    {
        foreach (string monster in EnemyManager.AllEnemies)
            UnlockManager.MeetMonster(monster);
        foreach (string spell in SpellManager.AllSpells)
            UnlockManager.MeetSpell(spell);
        foreach (var relic in Relic.infos)
            UnlockManager.MeetRelic(relic.name);
    }

    static void Fill(Account account)
    {
        TestAccount.Rich(account);
        TestAccount.Early(account);
        account.ClearedLastSeason(38);
        account.SetField("Unlock", "", "MinWinDifficulty", 1);
        account.SetField("Unlock", "", "MaxWinDifficulty", 5);
        account.SetField("Unlock", "", "MaxWinGatewayLevel", 50);
        account.SetField("Unlock", "", UnlockManager.DefeatCountInChallengeAfterFirstBoss, 3);
        account.FillQuests();
        account.FillPlayPass(level: 30, isPremium: true);
        account.FillClimbingPass(cleared: 150);
        account.FillAchievements();
    }

    static void Dress(Account rival, int index)
    {
        rival.Set("country", Rivals.Countries[index % Rivals.Countries.Length]);
        string pet = Goods.Pets[index % Goods.Pets.Length];
        rival.Grant(Goods.PetPrefix + pet, 1);
        rival.Set("PetEquipped", pet);
        rival.ClearedLastSeason(RivalCount - index);
    }

    /// <summary>Copies the shipped file, and adds many notices and presents.</summary>
    static string WriteOperatorFile()
    {
        var content = JsonNode.Parse(File.ReadAllText(new ServerOptions().OperatorFile))!;
        var present = new
        {
            term = "PassEnded",
            titleTerm = "PassEnded_Title",
            keyAmount = 96,
            rewards = new
            {
                stone = 20,
                bossAsh = 15,
                runePiece = 50,
            },
        };
        for (int i = 0; i < LetterCount; i++)
        {
            content["notices"]![$"notice{i}"] = content["notices"]!["welcome"]!.DeepClone();
            content["presents"]![$"present{i}"] = JsonSerializer.SerializeToNode(present);
        }
        return TestAccount.WriteOperatorFile(content.ToJsonString());
    }
}
