namespace MorvellanCore;

/// <summary>marks a health bar</summary>
public class HPBar : Component;
