namespace MorvellanUI;

/// <summary>
/// Shows a finished run, the player's own or another's. Entries that no longer exist are left out.
/// </summary>
[Popup("RecordDetail")]
public sealed partial class PopupLibraryRecordDetail : PopupBase
{
    const string Prefix = "PopupLobbyPopups/#PopupRecordDetail_",
        NoEntries = "PopupLobbyPopups/#PopupLibraryRecordDetail_No";

    public PlayRecord? Record
    {
        get;
        set
        {
            field = value;
            sections.Clear();
            if (value == null)
                return;
            ShowSummary(value);
            ShowLists(value);
        }
    }

    /// <summary>Shown as it stands, never as markup.</summary>
    public string nickname
    {
        set => usernameText.Text = Markup.Escape(value);
    }

    static string Inline(string term) => $"{{[{term}]}}";

    void ShowSummary(PlayRecord record)
    {
        var date = record.dateTime1;
        dateText.Set("YEAR", $"{date.Year}");
        dateText.Set("MONTH", $"{date.Month}");
        dateText.Set("DAY", $"{date.Day}");
        dateText.Set("HOUR", $"{date.Hour:00}");
        dateText.Set("MINUTE", $"{date.Minute:00}");
        dateText.Term = Prefix + "Date";

        string gateway =
            record.gatewayLevel < 0 ? "" : $" {record.gatewayLevel}{Inline("Common/#GatewayLv")}";
        (string Name, string Value)[] lines =
        [
            (
                "Difficulty",
                Inline(DifficultyManager.GetDifficultyTerm(record.difficulty)) + gateway
            ),
            ("FinalScore", $"{record.score}"),
            ("ChallengeResult", Inline(record.GetEndTypeTerm())),
            ("PlayDuration", record.playDurationMinutes + Inline("Common/#Minutes")),
        ];
        scoreText.Set(
            "TEXT",
            string.Join(
                '\n',
                lines.Select(static line => $"{Inline(Prefix + line.Name)} {line.Value}")
            )
        );
        scoreText.Term = "Common/#SimpleText";
        (emblem.Difficulty, stampImage.Grade) = (
            record.difficulty,
            PlayerJourney.ScoreToRank(record.score)
        );
    }

    void ShowLists(PlayRecord record)
    {
        AddSection(
            "Relics",
            record.GetRelics().Select(static relic => RelicOf(relic.Id, relic.Value))
        );
        AddSection("Spells", record.GetSpells().Select(SpellOf));
        AddSection(
            "Runes",
            record.GetRunes().Select(static rune => RuneOf(rune.Id, rune.Rank)),
            record.runes == null ? NoEntries + "Runes" : null
        );
        AddSection(
            "Snacks",
            record.GetSnacks().Select(static snack => SnackOf(snack.Type, snack.Grade)),
            NoEntries + "Snacks"
        );
        AddSection("StartSpells", PlayRecord.SpellsOf(record.startSpellList).Select(SpellOf));
        AddSection("BanSpells", PlayRecord.SpellsOf(record.banSpellList).Select(SpellOf));
        AddSection(
            "BanRelics",
            PlayRecord.RelicsOf(record.banRelicList).Select(static relic => RelicOf(relic, null))
        );
        AddSection(
            "Scores",
            record
                .GetScores()
                .Select(
                    static (score, i) =>
                        new ScoreElement(score.Kind, score.Times, isStriped: i % 2 == 1)
                ),
            gap: 0
        );
    }
}
