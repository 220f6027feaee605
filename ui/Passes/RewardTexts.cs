namespace MorvellanUI;

static class RewardTexts
{
    /// <summary>
    /// A paragraph of a tooltip: the reward's name and amount, and what it is good for.
    /// </summary>
    public static string Describe(Goods goods)
    {
        if (Goods.PetOf(goods.Id) == null)
            return $"{Heading(RewardLook.Of(goods).Line)}\n{Terms.Translate($"Goods/{goods.Id}_aux")}\n";
        var pet = RelicManager.GetInfo(goods.Id);
        var texts = new Node();
        var parameters = TextParameters.On(texts);
        parameters.SetRelic(pet);
        // A coloured word would promise an explanation.
        string does = Markup.Plain(Terms.Translate(pet.GetLocalizedDescTerm(), texts));
        parameters.Set("Desc", does);
        parameters.Set("Name", Heading(pet.Title));
        return Terms.Translate("Goods/pet_aux", texts) + "\n";
    }

    static string Heading(string text) => $"<color=#FFD98A>{text}</color>";
}
