namespace MorvellanLogic;

/// <summary>A pet's relic is named "pet" followed by the pet's name.</summary>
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
