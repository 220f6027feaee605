namespace MorvellanUI;

/// <summary>
/// A tool of debug builds that writes pictures into "Screenshots" in the user's folder: X saves one
/// card, F5 every spell card and F6 every rune at every rank.
/// </summary>
public sealed class CaptureSpell : Node
{
    const int Ranks = 5;

    protected override void OnUpdate()
    {
        if (Keys.WentDown(Key.X))
            CaptureAndSaveImage("test", new Spell { Id = SpellManager.AllSpells.First() });
        if (Keys.WentDown(Key.F5))
            foreach (string id in SpellManager.AllSpells)
                if (!id.EndsWith("_spell", StringComparison.OrdinalIgnoreCase))
                    CaptureAndSaveImage($"Spells/{id}", new Spell { Id = id }, $" - {id}");
        if (Keys.WentDown(Key.F6))
            foreach (string id in RuneDef.AllIds)
                for (int rank = 0; rank < Ranks; rank++)
                    CaptureAndSaveImage(
                        $"Runes/{id}-{rank}",
                        new RuneHexagon { Rune = id, Rank = rank },
                        $" - {id}"
                    );
    }

    void CaptureAndSaveImage(string fileName, Node subject, string logged = "")
    {
        Add(subject).Settle();
        using var png = subject.Photograph(subject.Bounds).Image.Encode();
        UserFolder.Write($"Screenshots/{fileName}.png", png.ToArray());
        Clear();
        Log.Info($"Image Captured and Saved!{logged}");
    }
}
