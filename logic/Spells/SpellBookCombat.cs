namespace MorvellanLogic;

/// The cards and orbs of one fight, as a save holds them.
public sealed class SpellBookCombat { }
