/*
 * Shows one spell card in eight variants on a single board, in three columns. Spells takes a card
 * from GrowingFlame for each variant and changes only what differs, so whatever isn't set there
 * comes from the template, and a change to the template reaches all the variants that don't
 * override it.
 */
namespace Morvellan.Gallery;

public static class Cards
{
    /// <summary>
    /// Creates a new card on each read. With one stored instance, the eight variables in Spells
    /// would name the same node and the last settings would win.
    /// </summary>
    static SpellCard GrowingFlame =>
        new()
        {
            Element = EElement.Red,
            Picture = { Path = "Textures/Spells/GrowingFlame" },
            Title = { Text = "Growing Flame" },
            Text =
            {
                Text =
                    "Deal <color=red>9</color> damage. Each cast adds <color=red>3</color> more until the fight ends.",
            },
            Cost = [new(EElement.Red), new(EElement.Yellow)],
            Cooldown = { Label = { Text = "2" } },
            IsLit = true,
        };

    public static Node Spells()
    {
        var ready = GrowingFlame;
        ready.At = (210, 320);
        var korean = GrowingFlame;
        korean.At = (600, 320);
        korean.Element = EElement.Blue;
        // Both texts are Korean here and carry no colour tags, so the card shows how Hangul fits
        // and wraps.
        korean.Title.Text = "얼어붙은 방패";
        korean.Text.Text =
            "방어막을 12 얻습니다. 마법마다: 방어막을 2 더 얻고, 이번 전투에서 최대 8까지 늘어납니다.";
        korean.Picture.Path = "Textures/Spells/FrozenShield";
        korean.Tier = CardTier.Middle;
        korean.Cost = [new(EElement.Blue), new(EElement.Yellow, true), new(EElement.Rainbow)];
        var shortOf = GrowingFlame;
        shortOf.At = (210, 930);
        shortOf.Element = EElement.Yellow;
        shortOf.Picture.Path = "Textures/Spells/Illumination";
        shortOf.IsReinforced = true;
        shortOf.Title.Text = "Illumination +";
        // Two orbs of the same element, only the second of them unpaid.
        shortOf.Cost = [new(EElement.Yellow), new(EElement.Yellow, IsPaid: false)];
        shortOf.State = CardState.Short;
        var cooling = GrowingFlame;
        cooling.At = (600, 930);
        cooling.State = CardState.Cooling;
        cooling.StateValue.Text = "2";
        // Shows the top tier and keeps the template's state; CardState.Denied is set on turned.
        var denied = GrowingFlame;
        denied.At = (210, 1540);
        denied.Element = EElement.Purple;
        denied.Picture.Path = "Textures/Spells/MoonLight";
        denied.Tier = CardTier.Top;
        var gone = GrowingFlame;
        gone.At = (600, 1540);
        gone.State = CardState.Gone;
        var small = GrowingFlame;
        small.IsSmall = true;
        small.Scale = (.7f, .7f);
        small.At = (930, 300);
        small.Text.Text = "<color=red>7</color> damage";
        var turned = GrowingFlame;
        turned.IsSmall = true;
        turned.Scale = (.7f, .7f);
        turned.Turn = 4;
        turned.At = (930, 800);
        turned.State = CardState.Denied;
        turned.StateValue.Text = "1";
        // Longer than the text of small, so that it has to wrap on a small card that is also
        // turned.
        turned.Text.Text = "<color=red>7</color> damage to all of them, again and again";
        return new Board
        {
            Children = [ready, korean, shortOf, cooling, denied, gone, small, turned],
        };
    }
}
