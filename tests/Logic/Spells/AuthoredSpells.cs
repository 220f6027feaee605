using System.Text.Json.Nodes;

namespace Morvellan.Tests;

/// <summary>Adds spells to the catalogue until it is disposed.</summary>
sealed class AuthoredSpells : IDisposable
{
    readonly int known = SpellManager.infos.Count;

    /// <param name="spells">The entries of a spell file, separated by commas.</param>
    public AuthoredSpells(string spells) =>
        SpellManager.Load(JsonNode.Parse($$"""{ "Spells": [{{spells}}] }"""));

    public void Dispose()
    {
        SpellManager.infos.RemoveRange(known, SpellManager.infos.Count - known);
        SpellManager.Load(null);
    }
}
