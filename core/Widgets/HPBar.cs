
namespace MorvellanCore;

/// marks a health bar
public class HPBar : Component;
