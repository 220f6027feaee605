using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>The price or gain on a button, which stands beside a picture of the goods.</summary>
public sealed partial record ShownPrice(string Id, long Amount, SKColor Colour)
{
    /// <summary>How much the player has of the goods, or null without an account or a run.</summary>
    public long? Balance =>
        Id == "gold" ? PlayerJourney.JInstance?.gold
        : ClientData.IsInitalized && MorvellanServer.Goods.PathOf(Id) != null
            ? ClientData.GetLongResource(Id)
        : null;

    public static ShownPrice? On(Node button)
    {
        Label[] texts = [.. button.All<Label>()];
        // A counter of the top bar shows what the player has, not a price.
        if (Array.Exists(texts, label => label.Text == "+"))
            return null;
        var written = texts
            .Select(label => (Label: label, Match: Written.Match(label.Text)))
            .FirstOrDefault(it => it.Match.Success);
        if (written.Label is { } price)
            return new(
                written.Match.Groups["id"].Value,
                Read(written.Match.Groups["amount"].Value),
                price.Colour
            );
        string? good = button
            .All<Picture>()
            .Select(it => it.Path)
            .FirstOrDefault(path => path.StartsWith("Goods/"));
        return good != null && Array.Find(texts, it => IsNumber(it.Text)) is { } amount
            ? new(good["Goods/".Length..], Read(amount.Text), amount.Colour)
            : null;
    }

    static bool IsNumber(string text) => long.TryParse(text, NumberStyles.Number, null, out _);

    static long Read(string text) => long.Parse(text, NumberStyles.Number);

    [GeneratedRegex(
        @"<sprite name=(?<id>\w+)> *(?<amount>[\d,]+)|(?<amount>[\d,]+) *<sprite name=(?<id>\w+)>"
    )]
    private static partial Regex Written { get; }
}
