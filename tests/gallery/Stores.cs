namespace Morvellan.Gallery;

public static class Stores
{
    public static void Intermission(Headless game)
    {
        Accounts.OverTitle(game, () => GoogleAds.ShowRewardedVideo("BossBox", default).Forget());
        game.Run(1.5f);
    }

    public static void StartByAdvert(Headless game)
    {
        _ = new TestAccount(game, account => account.Pay("stone", 145));
        Accounts.OverTitle(
            game,
            () =>
            {
                var question = PopupYesNo.Open("PopupYesNo/#UI_Start_YesNo");
                question.OkTerm = "PopupDifficulty/#Start";
                question.manager.Set("LEVEL", $"({{[{DifficultyManager.GetDifficultyTerm(2)}]}})");
                question.ConsumeStonesType = ConsumeStonesType.BEGIN_NEW_GAME;
            }
        );
    }

    [Idle("MainView > Button start", "There is no application to start.")]
    [Idle("accountButton", "There is no application to start.")]
    public static void ProfilePieces(Headless game)
    {
        _ = new TestAccount(
            game,
            account =>
            {
                account.Grant([new("petPopo", 1), new("petHarley", 1), new("runeTicket2", 12)]);
                account.Set("PetEquipped", "Popo");
            }
        );
        string[] bought = ["noads_1x3x", "playpass_challenge", "playpass_gateway", "climbing_pass"];
        EPet[] pets = [EPet.Popo, EPet.Harley, EPet.Golpi, EPet.Crimson];
        var page = new PopupPage
        {
            At = (540, 900),
            Size = (1008, 900),
            TitleTerm = "IAP/Purchased",
        };
        page.Add(new RuneTickets { At = (504, 170) });
        page.Add(Line(400, bought.Select(name => new PurchasedItem("morvellan_" + name))));
        page.Add(Line(690, pets.Select(pet => new PetItem(pet))));
        Accounts.OverTitle(game, () => { }).Add(page);
        game.Run(1);

        static Row Line(float y, IEnumerable<Node> cells) =>
            new()
            {
                At = (504, y),
                Fit = Fit.Both,
                Spacing = (12, 0),
                Children = [.. cells],
            };
    }

    public static void PetTooltip(Headless game)
    {
        ProfilePieces(game);
        game.Click("Relic/petHarley");
        game.Run(1);
    }
}
