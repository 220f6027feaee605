namespace MorvellanLogic;

/// <summary>The keys of the options in saves and stages. They must never change.</summary>
public static class DifficultyDef
{
    public static readonly BiDictionary<EOption, int> keys = [];

    static DifficultyDef()
    {
        keys.Add(EOption.Base_Lv0, 97);
        for (var option = EOption.Base_Lv1; option <= EOption.WeakDraw_Lv1; option++)
            keys.Add(option, (int)option - 1);
        for (var option = EOption.GreyDeck_Lv1; option < EOption.Challenge_End; option++)
            keys.Add(option, (int)option);
        keys.Add(EOption.GatewayBase, 175);
        foreach (var (_, type, numbers) in DifficultyManager.gateway)
        foreach (var (option, number) in DifficultyManager.linkedOptions[type].Zip(numbers))
            keys.Add(option, number);
        for (var option = EOption.Penalty51_Lv2; option < EOption.End; option++)
            keys.Add(
                option,
                1000 + DifficultyManager.PlaceholderLevel(option - EOption.Penalty51_Lv2)
            );
    }
}
