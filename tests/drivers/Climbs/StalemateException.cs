namespace Morvellan.Drivers;

/// <summary>
/// Neither side can hurt the other any more. Fights have no limit of rounds, so the way out is to
/// give the run up from the menu.
/// </summary>
public sealed class StalemateException(string camp) : Exception($"No end against {camp}.");
