namespace MorvellanUI;

/// <summary>What sets an act's map apart: its name, background, ground, trees and music.</summary>
public sealed record ActTextures(
    string Name,
    Scenery Background,
    TileGround Meadow,
    TileGround Forest,
    string Music
)
{
    static readonly ActTextures[] acts =
    [
        new(
            "FernWood",
            FernWood.Sceneries.Board,
            new(0xb7d988, 0x5a7a3a),
            new(0x5fae6a, 0x25583f),
            "Map"
        ),
        new(
            "LanternMarsh",
            LanternMarsh.Sceneries.Board,
            new(0xd9cf8a, 0x77683c),
            new(0x6f9c7a, 0x33504c),
            "MapDusk"
        ),
        new(
            "PaperSnow",
            PaperSnow.Sceneries.Board,
            new(0xf0faff, 0x7aa0c0),
            new(0x86b4c0, 0x335f7c),
            "MapNight"
        ),
        new(
            "KilnHills",
            KilnHills.Sceneries.Board,
            new(0xecc494, 0x96583a),
            new(0x9c7458, 0x4c2e2c),
            "MapDusk"
        ),
        new(
            "MoonAttic",
            MoonAttic.Sceneries.Board,
            new(0xd2cdf2, 0x6a62a8),
            new(0x7a80c8, 0x343470),
            "MapNight"
        ),
    ];

    static readonly ActTextures gateway = new(
        "GreenDoor",
        GreenDoor.Sceneries.Board,
        new(0xbdf0d4, 0x4a8a78),
        new(0x4fae94, 0x1c5654),
        "MapNight"
    );

    public string Term => $"ViewMap/#Place_{Name}";

    public string Tree => $"Map/Tree{Name}";

    /// <summary>The look of an act of the current run.</summary>
    public static ActTextures Of(int act) =>
        Player.GetGatewayLevel() > 0 ? gateway : acts[Math.Clamp(act, 0, acts.Length - 1)];
}
