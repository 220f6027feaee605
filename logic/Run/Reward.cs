namespace MorvellanLogic;

/// A bundle of gains or losses.
public sealed class Reward;
