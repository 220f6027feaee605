namespace MorvellanLogic;

/// <summary>The positions on which the monsters of a fight stand.</summary>
public sealed class CombatStageEnemyCamp
{
    /// <summary>
    /// A summon tries positions 1, 2 and 0; position 3 is only filled when it is asked for.
    /// </summary>
    public const int Slots = 4;
    static readonly int[] summonOrder = [1, 2, 0];

    readonly Character?[] tiles = new Character?[Slots];
    Character[]? living;

    public event Action? Changed;

    public IReadOnlyList<Character?> Tiles => tiles;

    /// <summary>The living characters, ordered by position.</summary>
    public Character[] Characters =>
        living is { } known && Array.TrueForAll(known, character => character.IsPresent)
            ? known
            : living = Array.FindAll(tiles, character => character is { IsPresent: true })!;

    /// <summary>Call this when a character may have come back to life.</summary>
    internal void Recount() => living = null;

    /// <summary>
    /// A character with health left, drawn from the run's generator on every read.
    /// </summary>
    public Character? Random
    {
        get
        {
            var healthy = Array.FindAll(Characters, character => character.Health > 0);
            return healthy.Length == 0 ? null : healthy[Player.Range(0, healthy.Length, "")];
        }
    }

    public bool IsEmpty => Characters.Length == 0;
    public bool IsFull => Characters.Length == tiles.Length;

    public bool IsEmptyTile(int pos) => FreeTile(pos) >= 0;

    /// <summary>Returns the position taken, or -1 if none is free.</summary>
    public int AddChar(Character character, int pos)
    {
        int tile = FreeTile(pos);
        if (tile < 0)
            return -1;
        tiles[tile] = character;
        living = null;
        character.Camp = this;
        Changed?.Invoke();
        return tile;
    }

    public void RemoveChar(Character character)
    {
        if (GetPos(character) is var pos and >= 0)
        {
            tiles[pos] = null;
            foreach (var other in tiles.OfType<CharacterEnemy>())
                if (other.monster is { } record && record.SummonerPosition == pos)
                    record.SummonerPosition = -1;
        }
        living = null;
        Changed?.Invoke();
    }

    public Character? GetChar(int pos) => tiles.ElementAtOrDefault(pos);

    public int GetPos(Character character) => Array.IndexOf(tiles, character);

    public string GetCampName() =>
        string.Join(" & ", tiles.OfType<CharacterEnemy>().Select(enemy => enemy.characterId));

    int FreeTile(int pos) =>
        pos >= 0
            ? pos < tiles.Length && tiles[pos] == null
                ? pos
                : -1
            : Array.Find([.. summonOrder, -1], tile => tile < 0 || FreeTile(tile) >= 0);
}
