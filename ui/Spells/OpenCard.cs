namespace MorvellanUI;

/// <summary>Which card of a hand lies open, and what holds it there.</summary>
/// <param name="Card">The open card.</param>
/// <param name="IsKept">
/// Whether the wheel or a shortcut has opened the card. It then stays open without the pointer, until
/// it is cast or the player points at another one.
/// </param>
/// <param name="HeldAt">
/// The x at which the card is held because the pointer is there, or null for its usual place.
/// </param>
/// <param name="Reach">
/// The x up to which the card takes a pointer beside it, which was there when the wheel or a shortcut
/// opened the card, or null.
/// </param>
sealed record OpenCard(
    HandCard Card,
    bool IsKept = false,
    float? HeldAt = null,
    float? Reach = null
);
