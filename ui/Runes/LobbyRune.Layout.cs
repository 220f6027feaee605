/*
 * Lays out the rune page, its slots in rows of six from the left: slot 7 stands at (110 + 1 * 172,
 * 454 + 1 * 220) = (282, 674).
 */
namespace MorvellanUI;

partial class LobbyRune
{
    static readonly Scenery horizon = Horizon.Of(MoonAttic.Colours, 660);

    readonly RuneScrollView scrollView;

    public LobbyRune()
    {
        scrollView = new(this, top: 818);
        Slots =
        [
            .. Enumerable
                .Range(0, RuneSlots.Count)
                .Select(i => new RuneSlot(this) { At = (110 + i % 6 * 172, 454 + i / 6 * 220) }),
        ];
    }

    public IReadOnlyList<RuneSlot> Slots { get; }

    protected override Node[] Nodes => [new PageStage(horizon), .. Slots, scrollView, pageSelector];
}
