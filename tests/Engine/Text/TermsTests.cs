using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public sealed class TermsTests : IDisposable
{
    readonly Headless game = new();
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly LogLines log = new();

    public TermsTests()
    {
        Write(
            "en/Buffs.json",
            """
            {
              "Buff/#Poison": "Burn", "Buff/#Poison_Desc": "Deals {[N0]} damage.", "#Gold": "gold",
              "Common/즉시개방": "Open now", "Goods/rune": "rune", "Append": "+", "Only": "English",
              "Gain": "Gain {[N]} {[B0]}.", "Loop": "a {[Loop]} b", "Text": "{[TEXT]}", "Gate": "Gate {[N]}",
              "Same": "{[Buff/#Poison]}"
            }
            """
        );
        Write(
            "ko/Buffs.json",
            """{ "Buff/#Poison": "화상", "Gain": "{[B0]} {[N]}", "Append": "+" }"""
        );
        Terms.Folder = folder;
        Terms.Language = "en";
    }

    public void Dispose()
    {
        log.Dispose();
        Terms.Language = "en";
        Terms.Folder = Assets.Path("texts");
        Directory.Delete(folder, true);
    }

    void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    [Theory]
    [InlineData("Common/#Minutes", null)]
    [InlineData("Buff/#Poison", "Burn")]
    [InlineData("Common/즉시개방", "Open now")]
    [InlineData("Goods/rune", "rune")]
    [InlineData("Buff/#Poison|Append", "Burn+")]
    [InlineData("Buff/#Poison|Missing", null)]
    [InlineData("Same", "Burn")]
    [MayLog("No text for the term")]
    public void Terms_are_found_by_their_exact_text(string term, string? text)
    {
        Assert.Equal(text, Terms.Find(term));
        Assert.Equal(text != null, Terms.Has(term));
        Assert.Equal(text ?? "", loc(term));
    }

    [Theory]
    [InlineData("{[Buff/#Poison]}", "Burn")]
    [InlineData("{[Buff/Poison]}", "Burn")]
    [InlineData("{[Gold]}", "gold")]
    [InlineData("{[x:Gold]}", "gold")]
    [InlineData("{[T:Buff/Poison]}", "<color=#ffee5b>Burn</color>")]
    [InlineData("{[T:Buff/#Poison|Append]}", "<color=#ffee5b>Burn+</color>")]
    [InlineData("{[T:Nothing]}", "<color=#ffee5b></color>")]
    [InlineData("{[BEGIN]} - {[END", "{[BEGIN]} - {[END")]
    [InlineData("{[Gate]} {[Gate]}", "Gate 7 Gate 7")]
    [InlineData("{[Loop]}", "a {[Loop]} b")]
    [InlineData("Burn{? ({[Now]} {[N]})?}{?: {[Never]} {[N]}?}.", "Burn (now 7).")]
    public void Texts_can_name_other_terms(string text, string shown)
    {
        game.Open(new Node { Components = [new LocalizationGlobalParamsManager()] });
        Assert.Equal(
            shown,
            loc(
                "Text",
                new StringStringDic
                {
                    ["TEXT"] = text,
                    ["N"] = "7",
                    ["Now"] = "now",
                    ["Never"] = "",
                }
            )
        );
    }

    [Fact]
    public void The_nearest_parameters_count()
    {
        var near = new Label { Term = "Gain" };
        var far = new Label { Term = "Gain" };
        var card = new Node { Children = [near, new Node { Children = [far] }] };
        game.Open(card);
        TextParameters.On(card).Set("N", "3");
        TextParameters.On(card).Set("B0", "Wax");
        near.Set("N", "5");
        Assert.Equal(("Gain 5 Wax.", "Gain 3 Wax."), (near.Text, far.Text));
        TextParameters.On(card).Set("B0", "Light");
        Assert.Equal(("Gain 5 Light.", "Gain 3 Light."), (near.Text, far.Text));
    }

    [Fact]
    public void Labels_follow_the_language_until_they_are_unbound()
    {
        var label = new Label { Term = "Buff/#Poison", Fit = Fit.Both };
        var hidden = new Label { Term = "Buff/#Poison", Active = false };
        var free = new Label { Term = "Buff/#Poison" };
        game.Open(label, hidden, free);
        game.Step();
        var size = label.Size;
        MorvellanGameUtil.SetTerm(free, "NULL");
        int changes = 0;
        void Count() => changes++;
        Terms.LanguageChanged += Count;
        Terms.Language = "ko";
        Terms.LanguageChanged -= Count;
        game.Step();
        Assert.Equal(("화상", "화상", "Burn", 1), (label.Text, hidden.Text, free.Text, changes));
        Assert.NotEqual(size, label.Size);
        SetText(label, "raw");
        Terms.Language = "en";
        Assert.Equal("raw", GetText(label));
    }

    [Fact]
    public void An_explicit_language_applies_to_nested_terms()
    {
        game.Open(new Node { Components = [new LocalizationGlobalParamsManager()] });
        var root = new Node();
        TextParameters.On(root).Set("B0", "{[Buff/#Poison]}");
        TextParameters.On(root).Set("N", "2");
        Assert.Equal("화상 2", lockr("Gain", root));
        Assert.Equal("Gain 2 Burn.", loc("Gain", root));
    }

    [Fact]
    [MayLog("has no text in th")]
    public void A_missing_text_falls_back_to_English_with_one_warning()
    {
        Terms.Language = "ko";
        Assert.Equal("English", loc("Only"));
        Assert.Equal("English", loc("Only"));
        Assert.Single(log.At(LogLevel.Warning));
        Terms.Language = "th";
        Assert.Equal("Burn", loc("Buff/#Poison"));
        Assert.Contains("There are no texts for the language th", log.Errors);
    }

    [Fact]
    public void Other_files_load_when_one_is_broken()
    {
        Write("en/Broken.json", """{ "A": """);
        Write("en/Half.json", """{ "B": 3, "C": "c", "Only": "twice" }""");
        Terms.Folder = folder;
        Assert.Equal(("c", "Burn", "English"), (loc("C"), loc("Buff/#Poison"), loc("Only")));
        Assert.Equal(3, log.Errors.Count());
    }
}

public class GameTextsTests
{
    /// <summary>Korean particles have no English texts.</summary>
    static bool IsParticle(string term) => term.EndsWith("_UL") || term.EndsWith("_EG");

    [Fact]
    public void Every_text_is_there_in_English_and_Korean()
    {
        var english = Terms.All("en").Where(term => !IsParticle(term)).Order();
        var korean = Terms.All("ko").Where(term => !IsParticle(term)).Order();
        Assert.Equal(english, korean);
    }
}
