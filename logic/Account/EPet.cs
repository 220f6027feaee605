namespace MorvellanLogic;

/// <summary>The relic of a pet is called "pet" and then its name.</summary>
public enum EPet
{
    None,
    Popo,
    Balbal,
    Churuk,
    Punya,
    Golpi,
    Rakchi,
    Harley,
    Horoom,
    Ait,
    Chocolo,
    Purling,
    Crimson,
    Blody,
}
