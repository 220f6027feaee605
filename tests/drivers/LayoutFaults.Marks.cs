namespace Morvellan.Drivers;

/// <summary>Faults of the small signs that go with a thing: its amount, or that it is waited for.</summary>
partial class LayoutFaults
{
    /// <summary>An amount that lies on its picture leaves the upper half free.</summary>
    void FindHighAmounts()
    {
        foreach (var text in texts)
            if (
                text.Node is Label { Text: var amount }
                && amount.TrimStart('x', '+', '-').All(char.IsAsciiDigit)
                && pictures.FirstOrDefault(it =>
                    it.Parent == text.Parent
                    && it.Area.Height > 1.5f * text.Ink.Height
                    && it.Area.Left < text.Ink.MidX
                    && it.Area.Right > text.Ink.MidX
                    && it.Area.Top < text.Ink.MidY
                    && it.Area.MidY > text.Ink.Bottom - Slack
                )
                    is { } picture
            )
                Report(LayoutFault.Hanging, text, picture);
    }

    /// <summary>In a list of gains and losses, red is the colour of the losses.</summary>
    void FindRedGains()
    {
        foreach (
            var column in texts
                .Where(it => Amount.IsMatch(((Label)it.Node).Text))
                .GroupBy(it => it.Parent?.Node.GetType())
        )
            if (
                column.Any(it => IsLoss(it) && !IsRed(it))
                && column.FirstOrDefault(it => !IsLoss(it) && IsRed(it)) is { } gain
            )
                Report(LayoutFault.Mispriced, gain);

        static bool IsLoss(SeenNode it) => ((Label)it.Node).Text[0] is '-' or '–';
        static bool IsRed(SeenNode it) =>
            ((Label)it.Node).Colour is var colour
            && colour.Red > Math.Max(colour.Green, colour.Blue) + 80;
    }

    /// <summary>The name below the only picture of a button has the same middle.</summary>
    void FindNamesAside()
    {
        foreach (
            var button in shown.Where(it => it.Node is Widget && it.Area.Width is > 0 and < 300)
        )
            if (
                button.Branch.Where(it => it.IsPicture).ToArray() is [var picture]
                && button.Branch.Where(it => it.IsText).ToArray() is [var name]
                && name.Ink.Top > picture.Ink.MidY
                && MathF.Abs(picture.Ink.MidX - button.Area.MidX) < Slack
                && MathF.Abs(name.Ink.MidX - button.Area.MidX) > 1.5f * Slack
                && !IsMark(name)
            )
                Report(LayoutFault.OffCentre, name, picture);
    }

    /// <summary>The hem of a curtain points to the middle of the window.</summary>
    void FindOverturnedHems()
    {
        foreach (var it in shown)
            if (
                it.Node is Valance hem
                && it.Scroller == null
                && hem.StandsUp != it.Area.MidY > Screen.Height / 2
            )
                Report(LayoutFault.Overturned, it);
    }

    /// <summary>What says that the player has to wait ends with the server's answer.</summary>
    void FindEndlessWaits()
    {
        if (TestAccount.Current is { Link.IsSlow: true })
            return;
        foreach (var it in shown)
            if (it.Node is ProgressCircle || Playing.SoundsOfWaiting(it.Node).Any())
                Report(LayoutFault.Endless, it);
    }
}
