namespace Morvellan.Tests;

public class ListTests
{
    readonly Headless game = new();
    int made,
        filled;

    class Row(ListTests test) : Cell<string>
    {
        public string Text = "";

        protected override void Show()
        {
            test.filled++;
            Text = $"{Index} {Item}";
            Size = (300, Item.EndsWith('!') ? 250 : 100);
        }
    }

    ListView<string> List(int count = 0, bool loops = false, float height = 500)
    {
        var list = new ListView<string>(() =>
        {
            made++;
            return new Row(this) { Size = (300, 100) };
        })
        {
            At = (500, 500),
            Size = (400, height),
            Loops = loops,
            Items = [.. Enumerable.Range(0, count).Select(i => $"item{i}")],
        };
        game.Open(list);
        game.Step();
        return list;
    }

    static string[] Texts(ListView<string> list) =>
        [.. list.Cells.Select(cell => ((Row)cell).Text)];

    [Fact]
    public void A_huge_list_has_cells_only_for_what_is_in_view()
    {
        var list = List(100_000);
        Assert.Equal(5, list.Cells.Count);
        Assert.Equal(10_000_000, list.ContentSize.Y);
        for (int i = 0; i < 300; i++)
            list.Offset += (0, 37);
        game.Step();
        Assert.Equal(
            ["111 item111", "112 item112", "113 item113", "114 item114", "115 item115"],
            Texts(list)
        );
        Assert.InRange(made, 5, 7);
        Assert.InRange(filled, 100, 130);
        list.ScrollTo(99_999, viewport: 1, point: 1);
        Assert.Equal("99999 item99999", Texts(list)[^1]);
        Assert.InRange(made, 5, 7);
    }

    [Fact]
    public void Items_are_filtered_and_ordered_and_equals_keep_their_order()
    {
        var list = List();
        list.Items = ["b2", "a1", "c1", "x9", "a2", "b1"];
        list.Filter = item => item != "x9";
        list.Orders = [(a, b) => a[1].CompareTo(b[1])];
        Assert.Equal(["a1", "c1", "b1", "b2", "a2"], list.Shown);
        list.Orders = [(a, b) => a[1].CompareTo(b[1]), (a, b) => a[0].CompareTo(b[0])];
        game.Step();
        Assert.Equal(["0 a1", "1 b1", "2 c1", "3 a2", "4 b2"], Texts(list));
        Assert.Equal((3, -1), (list.IndexOf("a2"), list.IndexOf("x9")));
        list.Items = ["only"];
        game.Step();
        Assert.Equal(["0 only"], Texts(list));
        Assert.Single(list.Content.Children, child => child.Active);
    }

    [Fact]
    public void A_row_may_change_its_height_and_the_others_make_room()
    {
        var list = List();
        list.Items = ["a", "b!", "c", "d", "e", "f!", "g", "h", "i", "j"];
        game.Step();
        Assert.Equal(["0 a", "1 b!", "2 c", "3 d"], Texts(list));
        list.Cells[0].Size = (300, 160);
        game.Step();
        Assert.Equal(160 + 125, list.Cells[1].At.Y);

        list.ScrollTo(5);
        Assert.Equal("5 f!", Texts(list)[0]);
        Assert.Equal(0, list.Visibility(6));
        Assert.Equal(-1, list.Visibility(0));

        // A tall row that scrolls in at the top does not shift the visible rows.
        list.ScrollTo(9, viewport: 1, point: 1);
        var last = list.CellOf(9)!;
        Vec2 Place() => last.ToScreen.MapPoint(default(SkiaSharp.SKPoint));
        var place = Place();
        list.Offset -= (0, 30);
        Assert.Equal(place.Y + 30, Place().Y, 1f);
    }

    [Theory]
    [InlineData(0, 0f)]
    [InlineData(4, .5f)]
    [InlineData(7, 1f)]
    [InlineData(-1, 1f)]
    public void Visibility_tells_how_much_is_cut_off_and_where(int index, float hidden)
    {
        var list = List(10, height: 450);
        Assert.Equal(hidden, list.Visibility(index));
        list.Offset = (0, 25);
        Assert.Equal(-.25f, list.Visibility(0));
    }

    [Fact]
    public void A_looping_list_repeats_endlessly()
    {
        var list = List(8, loops: true);
        list.Deceleration = 0;
        list.Velocity = (0, 1000);
        game.Run(60);
        Assert.Equal(1000, list.Velocity.Y);
        Assert.InRange(list.Offset.Y, 0, 800);
        list.Offset = (0, -160);
        Assert.Equal(
            ["6 item6", "7 item7", "0 item0", "1 item1", "2 item2", "3 item3"],
            Texts(list)
        );
        Assert.Equal(0, list.Middle);
        list.ScrollTo(7, seconds: .5f);
        game.Run(.6f);
        Assert.Equal("7 item7", Texts(list)[0]);
        Assert.InRange(made, 6, 8);
    }

    [Fact]
    public void A_snapping_list_rests_with_an_item_in_the_middle()
    {
        var list = List(20);
        list.SnapsToMiddle = true;
        list.PaddingStart = list.PaddingEnd = 200;
        game.Drag((500, 600), (500, 330));
        game.Run(4);
        var cell = list.CellOf(list.Middle)!;
        Assert.Equal(500, Headless.Middle(cell).Y, 1f);
    }

    [Fact]
    public void A_press_does_not_click_a_cell_whose_item_has_changed()
    {
        var clicked = new List<string>();
        var list = new ListView<string>(() => new ButtonRow(clicked))
        {
            At = (500, 500),
            Size = (300, 300),
        };
        list.Items = ["a", "b", "c"];
        game.Open(list);
        game.Step();
        game.Press((500, 400));
        list.Items = ["new", "a", "b", "c"];
        game.Step();
        game.Release((500, 400));
        Assert.Empty(clicked);
        game.Click((500, 400));
        Assert.Equal(["new"], clicked);
    }

    class BrokenRow : Cell<int>
    {
        public BrokenRow() => Size = (300, 100);

        protected override void Show()
        {
            if (Item == 1)
                throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    [MayLog("on purpose")]
    public void A_row_that_fails_stops_neither_the_others_nor_the_frame()
    {
        var broken = new ListView<int>(() => throw new InvalidOperationException("on purpose"))
        {
            Size = (300, 300),
            Items = [1],
        };
        var list = new ListView<int>(() => new BrokenRow())
        {
            Size = (300, 300),
            Items = [0, 1, 2],
        };
        game.Open(broken, list);
        game.Step(2);
        Assert.Equal([0, 1, 2], list.Cells.Select(cell => cell.Item));
    }

    class ButtonRow : Cell<string>
    {
        public ButtonRow(List<string> clicked)
        {
            Size = (300, 100);
            var button = new Button { Size = Size, Anchor = Vec2.Half };
            button.Clicked += () => clicked.Add(Item);
            Add(button);
        }

        protected override void Show() { }
    }

    [Fact]
    public void A_grid_fills_its_lines_and_recycles_its_cells()
    {
        var grid = new GridView<int>(() => new Square())
        {
            At = (500, 500),
            Size = (350, 300),
            Gap = 10,
            Spacing = 10,
        };
        grid.Items = [.. Enumerable.Range(0, 1000)];
        game.Open(grid);
        game.Step();
        Assert.Equal(9, grid.Cells.Count);
        Assert.Equal(334 * 110 - 10, grid.ContentSize.Y);
        Assert.Equal([65f, 175f, 285f], grid.Cells.Take(3).Select(cell => cell.At.X));
        grid.ScrollTo(500);
        Assert.Equal(498, grid.Cells[0].Index);
        grid.Size = (240, 300);
        game.Step();
        Assert.Equal([65f, 175f], grid.Cells.Take(2).Select(cell => cell.At.X));
    }

    class Square : Cell<int>
    {
        public Square() => Size = (100, 100);

        protected override void Show() { }
    }
}
