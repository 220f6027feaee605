namespace MorvellanLogic;

/// <summary>what can cause an action: a spell card, a relic, a buff or a character</summary>
public interface IActionCaster;
