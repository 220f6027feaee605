using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults of costs, balances, bars and padlocks, which contradict what the player has.</summary>
partial class LayoutFaults
{
    /// <summary>
    /// A price needs the balance that pays it in sight: in the top bar, or on the page itself where that
    /// blurs the bar. Without an account, a run shows no gems.
    /// </summary>
    void FindMissingBalances()
    {
        if (!Loop.Scenes.Any(scene => scene.All<TopView>(evenInactive: true).Any()))
            return;
        int backdrop = all.FindLastIndex(it => it.Node is Backdrop { IsOpaque: true });
        var balances = all.Skip(backdrop + 1)
            .Where(it => !it.IsGone)
            .Select(it => BalanceOf(it.Node))
            .ToHashSet();
        foreach (var button in buttons)
            if (
                button.Node is IPriced { HasPrice: true } and not ProductTile
                && ShownPrice.On(button.Node) is { } price
                && (price.Id != "stone" || ClientData.IsInitalized)
                && !balances.Contains(price.Id)
            )
                Report(LayoutFault.NoBalance, button);

        static string? BalanceOf(Node node) =>
            node switch
            {
                IconCounter { Icon.Path: "Sticker/two-coins" } => "gold",
                IconCounter { Icon.Path: "Sticker/cut-diamond" } => "stone",
                IconCounter counter => counter.Icon.Path.Replace("Goods/", ""),
                ConsumableViewer viewer => viewer.ResourceID,
                _ => null,
            };
    }

    /// <summary>
    /// In a fight, a card that lacks orbs shows which. Elsewhere only the filters of a list use such
    /// orbs, for what is switched off.
    /// </summary>
    void FindUnpaid()
    {
        foreach (var it in shown)
            if (
                it.Node is Spell { ShownState: ESpellState.NotEnough }
                && it.Branch.Select(part => part.Node).OfType<Orb>().ToArray() is [_, ..] cost
                && cost.All(orb => orb.IsPaid)
            )
                Report(LayoutFault.Unpaid, it);
        if (Combat.Current == null)
            foreach (var it in shown)
                if (it.Node is Orb { IsPaid: false } && !it.Above.Any(on => on.Node is Toggle))
                    Report(LayoutFault.Unpaid, it);
    }

    /// <summary>A price beyond the balance is red, and no other one is.</summary>
    void FindMispriced()
    {
        foreach (var button in buttons)
            if (
                button.Node is StiffButton and IPriced { HasPrice: true }
                && ShownPrice.On(button.Node) is { Balance: { } balance } price
                && (price.Colour == Colours.RedInk || price.Colour == Colours.CoralHigh)
                    != (balance < price.Amount)
            )
                Report(LayoutFault.Mispriced, button);
    }

    /// <summary>Compares each bar with the text on it or beside it, such as "12/40".</summary>
    void FindMismeasured()
    {
        foreach (var bar in shown)
            if (
                bar.Node is Bar { Value: var value }
                && texts
                    .Where(text => SKRect.Inflate(bar.Area, 60, 60).IntersectsWith(text.Ink))
                    .Select(PartOf)
                    .OfType<float>()
                    .ToArray()
                    is [var part]
                && MathF.Abs(part - value) > .02f
            )
                Report(LayoutFault.Mismeasured, bar);
    }

    /// <summary>The part that a text such as "12/40" names.</summary>
    static float? PartOf(SeenNode text)
    {
        return text.Node is Label label && Part.Match(label.Text) is { Success: true } match
            ? Math.Clamp(Number(match.Groups[1]) / Number(match.Groups[2]), 0, 1)
            : null;

        static float Number(Capture digits) =>
            float.Parse(digits.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Of several alike buttons, those with a padlock are the ones on the paper of what is shut.
    /// </summary>
    void FindFalseLocks()
    {
        foreach (
            var alike in buttons
                .Where(it => it.Node is StiffButton)
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            var shut = alike.ToLookup(it => ((StiffButton)it.Node).Paper == ButtonPaper.Off);
            if (!shut[true].All(HasPadlock) && shut[false].FirstOrDefault(HasPadlock) is { } open)
                Report(LayoutFault.FalseLock, open);
        }
    }

    static bool HasPadlock(SeenNode it) =>
        it.Branch.Any(part => part.IsPicture && ((Picture)part.Node).Path == "Goods/lock");

    [GeneratedRegex(@"^([\d,]+) ?/ ?([\d,]*[1-9][\d,]*)$")]
    private static partial Regex Part { get; }
}
