namespace MorvellanLogic;

/// what can cause an action: a spell card, a relic, a buff or a character
public interface IActionCaster;
