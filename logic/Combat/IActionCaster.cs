namespace MorvellanLogic;

/// <summary>The source of an action: a spell card, a relic, a buff or a character.</summary>
public interface IActionCaster;
