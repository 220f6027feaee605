namespace Morvellan.Tests;

public sealed class CountryTests : ScreenTest
{
    [Fact]
    public void Countries_are_sorted_by_their_names_and_only_a_real_choice_is_reported()
    {
        var picker = new CountrySelector();
        List<string> chosen = [];
        picker.onCountrySelected += chosen.Add;
        picker.SetCountry("kr", notify: true);
        picker.Init();
        Assert.Equal(("Afghanistan", "South Korea"), ($"{picker.Options[0]}", $"{picker.Chosen}"));

        Terms.Language = "ko";
        picker.Init();
        picker.country = "gb";
        Assert.Equal(("가나", "영국"), ($"{picker.Options[0]}", $"{picker.Chosen}"));
        Assert.Equal(["gb"], chosen);
        Assert.DoesNotContain(picker.Options, option => option.Picture == null);
        Assert.Null(Countries.GetFlag("../flags/kr"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("[\"kr\", ")]
    public void A_missing_or_damaged_list_of_countries_is_reported_and_empty(string? content)
    {
        using var log = new LogLines();
        string file = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        if (content != null)
            File.WriteAllText(file, content);

        string[] codes = Countries.ReadCodes(file);
        File.Delete(file);

        Assert.Empty(codes);
        Assert.Contains(file, Assert.Single(log.Complaints));
    }
}
