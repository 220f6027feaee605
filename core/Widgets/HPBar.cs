namespace MorvellanCore;

/// <summary>Marks a node as a health bar.</summary>
public class HPBar : Component;
