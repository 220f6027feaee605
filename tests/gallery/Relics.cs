namespace Morvellan.Gallery;

public static class Relics
{
    /// <summary>All relics in catalogue order, at the size of the top bar.</summary>
    public static Node AllRelics() =>
        new Board
        {
            Children =
            [
                .. Relic.infos.Select(
                    (relic, i) =>
                        new Picture($"Relic/{relic.name}")
                        {
                            At = (46 + i % 14 * 76, 60 + i / 14 * 84),
                            Size = (60, 60),
                        }
                ),
            ],
        };
}
