namespace Morvellan.Tests;

/// <summary>The lobby's lists of runes and snacks, after the first win.</summary>
public abstract class HoldingsTest : ScreenTest
{
    protected readonly TestAccount account;

    protected HoldingsTest() => account = new(game, TestAccount.Cleared(1));

    protected void Search(string text)
    {
        Playing.OnScreen<SearchField>().Single().Text = text;
        game.Run(.6f, frame: .1f);
    }

    protected void Pay(string goods, int price, bool isAnnounced = false)
    {
        game.Click($"<sprite name={goods}> {price}");
        if (isAnnounced)
        {
            game.RunUntil(PlayedRun.Shows<PopupNoticeGet>);
            game.Press(Key.Escape);
        }
        game.Run(.5f, frame: .1f);
    }

    protected void ClickName(string term)
    {
        Search(Terms.Translate(term));
        game.Click(Playing.OnScreen<Label>().First(label => label.Term == term));
        game.Step();
    }

    protected void AssertSorted<T, TId>(
        HoldingsList<T> list,
        Func<T, string> nameOf,
        TId[] owned,
        Func<T, TId> idOf
    )
        where T : class
    {
        string[] names = [.. Sorted("Name").Select(nameOf)];

        Assert.Equal(owned, Sorted("BestFirst").Take(owned.Length).Select(idOf));
        Assert.Equal(owned.Reverse(), Sorted("BestLast").TakeLast(owned.Length).Select(idOf));
        Assert.Equal(names.Order(Terms.Alphabetical), names);
        Assert.NotEqual(names, Sorted("Kind").Select(nameOf));

        T[] Sorted(string order)
        {
            var sorting = list.All<FilterChoice>()
                .Single(it => it.Options[0].Term == "Holdings/#Sort_Name");
            sorting.Value = sorting.Options.ToList().FindIndex(it => it.Term.EndsWith(order));
            game.Step(2);
            return [.. list.Rows.Shown];
        }
    }
}
