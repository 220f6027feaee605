using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class SceneTests
{
    readonly Headless game = new();

    static Node Named(string name, params Node[] children) =>
        new() { Name = name, Children = children };

    [Fact]
    public void The_shallowest_node_of_a_name_is_found_and_hidden_ones_can_be_passed_over()
    {
        var deep = Named("x");
        var shallow = Named("x");
        var below = Named("below");
        var hidden = Named("hidden", below);
        hidden.Active = false;
        var top = Named("top", Named("a", deep), shallow, hidden);
        game.Open(top);

        Assert.Same(shallow, FindDeepChild(top, "x"));
        Assert.Same(hidden, FindDeepChild(top, "hidden"));
        Assert.Null(FindDeepChild(top, "hidden", exceptDisabled: true));
        Assert.Same(hidden, FindUnderValid(top, "hidden"));
        Assert.Null(FindUnderValid(top, "below"));
        Assert.Same(deep, FindObjectInSceneByPath("Test/a/x"));
        Assert.Null(FindObjectInSceneByPath("Test"));
        Assert.Null(FindObjectInSceneByPath("Elsewhere/a/x"));
        Assert.True(IsChildOf(deep, top) && IsChildOf(top, top) && !IsChildOf(top, deep));
    }

    [Fact]
    public void Only_the_named_child_is_shown_and_later_ones_stay()
    {
        var parent = Named("parent", Named("a"), Named("b"), Named("c"));
        Assert.Equal("b", SetActiveOnly(parent, "b")?.Name);
        Assert.Equal([false, true, true], parent.Children.Select(child => child.Active));
        Assert.Null(SetActiveOnly(parent, "none"));
        Assert.Equal(0, GetActiveChildCount(parent));
    }

    [Theory]
    [InlineData(300, 100, 4, 0, 75)]
    [InlineData(300, 100, 3, 0, 100)]
    [InlineData(310, 100, 4, 0, 77)]
    [InlineData(300, 100, 4, 80, 80)]
    [InlineData(50, 100, 1, 0, 50)]
    public void Cells_shrink_until_one_more_stands_in_a_row(
        int width,
        int height,
        int children,
        int minSize,
        float size
    )
    {
        var grid = new Grid { Size = (width, height), CellSize = (100, 100) };
        for (int i = 0; i < children; i++)
            grid.Add(new Node());
        FitCells(grid, minSize);
        Assert.Equal(new Vec2(size, size), grid.CellSize);
        Assert.True(float.IsFinite(grid.Spacing.X));
    }

    [Fact]
    [MayLog("GameObjectPool Pop is null")]
    public void A_pool_hands_out_what_it_took_back_and_forgets_what_others_destroyed()
    {
        var home = Named("home");
        game.Open(home);
        var pool = new GameObjectPool(() => Named("copy"), 2, home);
        pool.Reserve(1);
        Assert.Equal(2, pool.reserved_count);

        var copy = pool.Pop();
        Assert.True(copy.IsActive);
        pool.Push(copy);
        pool.Push(copy);
        Assert.Equal(2, pool.reserved_count);
        Assert.Same(copy, pool.Pop());

        var other = pool.Pop();
        other.Destroy();
        game.Step();
        pool.ForcePushAll();
        Assert.Equal((1, false), (pool.reserved_count, pool.IsUsing()));

        copy.Destroy();
        game.Step();
        Assert.True(pool.Pop().Exists());
    }

    [Fact]
    public void Of_two_managers_the_newest_or_the_first_is_kept()
    {
        var first = new StoryManager();
        var second = new StoryManager();
        var old = new Node { Components = [first] };
        game.Open(old, new Node { Components = [second] });
        game.Step();
        Assert.Same(second, StoryManager.Instance);
        Assert.False(old.Exists());
        second.Owner.Destroy();
        game.Step();
        Assert.Null(StoryManager.Instance);

        var a = new Node();
        var b = new Node();
        game.Open(a, b);
        Assert.True(Only<Node>.KeepFirst(a));
        Assert.False(Only<Node>.KeepFirst(b));
        game.Step();
        Assert.True(a.Exists() && !b.Exists());
    }

    [Fact]
    [MayLog("Value cannot be null")]
    public void A_picture_that_cannot_be_loaded_ends_its_loading()
    {
        game.Step();
        var block = new TextureLoadBlock("No/Such");
        var broken = new TextureLoadBlock(null!);
        Assert.True(block.nowLoading);
        game.Step();
        Assert.False(block.nowLoading || broken.nowLoading);
        Assert.Null(block.GetTexture());
        game.Run(9 * 60, 1);
        Assert.False(block.UnLoadForggoten(10));
        game.Run(2 * 60, 1);
        Assert.True(block.UnLoadForggoten(10));
    }

    [Fact]
    public void Waiting_for_an_object_ends_when_it_is_gone()
    {
        var host = new Node();
        var popup = new Node();
        game.Open(host, popup);
        game.Step();
        var gone = Wait(host, popup);
        int dropped = 0;
        AtNextFrame(host, () => dropped++);
        host.Active = false;
        game.Step(3);
        Assert.False(gone.IsCompleted);
        popup.Destroy();
        game.Step(2);
        Assert.True(gone.IsCompletedSuccessfully && Wait(host, popup).IsCompleted);
        Assert.Equal(0, dropped);
    }

    [Fact]
    public void The_top_of_a_character_leaves_out_what_does_not_count()
    {
        var crown = new Picture
        {
            Anchor = (0, 0),
            At = (50, -500),
            Size = (10, 20),
            Tag = "NoComputeBound",
        };
        var body = new Picture
        {
            At = (540, 500),
            Size = (100, 200),
            Children = [crown],
        };
        game.Open(body);
        Assert.Equal(560, CalculateTopYOfCharacter(body));
        crown.Tag = "";
        Assert.Equal(960 + 110, CalculateTopYOfCharacter(body));
        body.At = (540, 1900);
        crown.Active = false;
        Assert.Equal(0, CalculateTopYOfCharacter(body));
    }
}
