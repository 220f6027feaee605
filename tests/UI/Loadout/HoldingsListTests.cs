namespace Morvellan.Tests;

public sealed class HoldingsListTests : HoldingsTest
{
    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_row_and_filter_has_room_for_its_texts(string language)
    {
        Terms.Language = language;
        var lobby = account.OpenLobby(ELobbyPage.RuneSnack);
        Assert.Empty(CutOffTexts(lobby.Find<RuneScrollView>()!.Rows));
        lobby.lobbyRuneSnack.CurrentTab = LobbyRuneSnack.SnackTab;
        Assert.Empty(CutOffTexts(lobby.Find<SnackScrollView>()!.Rows));

        IEnumerable<string> CutOffTexts<T>(ListView<T> list)
            where T : notnull
        {
            for (int row = 0; row < list.Shown.Count; row += 3)
            {
                list.ScrollTo(row);
                game.Step();
                foreach (var label in list.All<Label>().Where(label => label.IsCutOff))
                    yield return label.Text;
            }
            foreach (var choice in list.Parent!.All<FilterChoice>().ToArray())
                for (int option = choice.Options.Count - 1; option >= 0; option--)
                {
                    choice.SetQuietly(option);
                    game.Step();
                    if (choice.Caption.Label.IsCutOff)
                        yield return choice.Caption.Label.Text;
                }
        }
    }
}
