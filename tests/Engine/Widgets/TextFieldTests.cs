using System.Globalization;

namespace Morvellan.Tests;

public class TextFieldTests
{
    readonly Headless game = new();
    readonly TextField field = new() { At = (500, 500), Size = (400, 80) };
    readonly List<string> events = [];

    public TextFieldTests()
    {
        field.Changed += text => events.Add(text);
        field.Ended += text => events.Add($"ended {text}");
        game.Open(
            field,
            new Node
            {
                At = (500, 900),
                Size = (400, 80),
                IsTouchable = true,
            }
        );
        game.Click(field);
    }

    void Press(params Key[] keys)
    {
        foreach (var key in keys)
            game.Press(key);
    }

    void With(Key modifier, params Key[] keys)
    {
        Keys.Press(modifier);
        Press(keys);
        Keys.Release(modifier);
        game.Step();
    }

    [Fact]
    public void The_cursor_never_stops_inside_a_letter()
    {
        game.Type("a👩‍🚀한");
        Press(Key.Left, Key.Left);
        game.Type("b");
        Assert.Equal("ab👩‍🚀한", field.Text);
        Press(Key.Delete, Key.Backspace);
        Assert.Equal("a한", field.Text);
        Press(Key.Home, Key.Backspace, Key.End, Key.Delete);
        Assert.Equal("a한", field.Text);
    }

    [Fact]
    public void The_selection_can_be_cut_pasted_and_overwritten()
    {
        game.Type("one two three");
        With(Key.Control, Key.Left, Key.Left);
        Assert.Equal((4, 4), field.Selection);
        Keys.Press(Key.Shift);
        With(Key.Control, Key.Right, Key.X);
        Keys.Release(Key.Shift);
        Assert.Equal("one three", field.Text);
        With(Key.Control, Key.A);
        game.Type("<");
        With(Key.Control, Key.V, Key.V);
        Assert.Equal("<two two ", field.Text);
        Clipboard.Write("\ttwo\r\n\r\nlines\u2028and\u0007 more\n");
        With(Key.Control, Key.A, Key.V);
        Assert.Equal("two lines and more", field.Text);
    }

    [Fact]
    public void An_input_method_writes_only_what_it_has_finished()
    {
        field.SetQuietly("xy");
        Press(Key.Left);
        Keys.Compose("ㅎ", 1);
        Keys.Compose("하", 1);
        game.Step();
        Press(Key.Backspace, Key.Left);
        Assert.Equal(("xy", "x하y"), (field.Text, field.Label.Text));
        game.Type("한");
        Keys.Compose("", 0);
        game.Step();
        Assert.Equal(("x한y", "x한y"), (field.Text, field.Label.Text));
        Assert.Equal(["x한y"], events);

        Keys.Compose("ㄱ", 1);
        game.Step();
        game.Click((500, 900));
        Assert.Equal("x한y", field.Label.Text);
    }

    [Fact]
    public void Unwanted_characters_and_those_beyond_the_limit_never_get_in()
    {
        field.Limit = 6;
        field.Clean = text => string.Concat(text.Where(char.IsAsciiLetterOrDigit));
        game.Type("a b-c");
        Assert.Equal("abc", field.Text);
        Press(Key.Home);
        game.Type("1 2");
        game.Type("34567");
        Assert.Equal("123abc", field.Text);
        Assert.Equal((3, 3), field.Selection);
        Assert.True(field.IsShortened);
        Press(Key.Backspace);
        game.Type("4");
        Assert.Equal(("124abc", false), (field.Text, field.IsShortened));
    }

    [Theory]
    [InlineData("it's <b> 1/2 ")]
    [InlineData("달빛 아래 e\u0301 👩‍🚀\u2060  x")]
    public void A_press_at_the_cursor_leaves_it_where_it_is(string text)
    {
        field.Text = text;
        var places = new List<float>();
        foreach (int at in StringInfo.ParseCombiningCharacters(text).Append(text.Length))
        {
            field.Select(at, at);
            places.Add(field.Writing!.Value.Left);
            game.Press((places[^1], 500));
            game.Release((places[^1], 500));
            Assert.Equal(places[^1], field.Writing!.Value.Left);
        }
        Assert.Equal(places.Order(), places);
        // Only the word joiner has no width.
        Assert.Equal(places.Count - text.Count(it => it == '\u2060'), places.Distinct().Count());
    }

    [Fact]
    public void The_field_consumes_keys_until_it_loses_focus()
    {
        game.Type("name");
        Press(Key.A);
        Assert.False(Keys.WentDown(Key.A));
        Press(Key.Escape);
        Assert.False(field.IsFocused || Keys.WentDown(Key.Escape));
        game.Type("lost");
        Press(Key.Escape);
        Assert.True(Keys.WentDown(Key.Escape));
        Assert.Equal(["name", "ended "], events);

        game.Click(field);
        game.Click((500, 900));
        Assert.Null(Keys.Focus);
        field.Focus();
        field.Active = false;
        Assert.Null(Keys.Focus);
    }

    [Fact]
    public void A_click_that_focuses_the_field_within_one_frame_keeps_the_focus()
    {
        var opener = new Button { At = (500, 1300), Size = (400, 80) };
        game.Open(opener);
        opener.Clicked += field.Focus;
        Keys.Focus = null;

        var at = Screen.ToPixels.MapPoint(opener.At);
        Pointer.Press(at.X, at.Y);
        Pointer.Release(at.X, at.Y);
        game.Step(2);

        Assert.True(field.IsFocused);
    }

    [Fact]
    public void A_long_text_shows_its_end_and_a_press_places_the_cursor()
    {
        game.Type("a long text that does not fit into the field at all");
        Assert.InRange(field.Writing!.Value.Right, 650, 681);
        game.Press((320, 500));
        int near = field.Selection.From;
        Assert.InRange(near, 10, 40);
        game.Move((600, 500));
        game.Release((600, 500));
        Assert.InRange(field.Selection.To, near + 8, 50);
        Assert.Equal(near, field.Selection.From);
        field.Text = "short";
        Assert.InRange(field.Writing!.Value.Left, 330, 450);
    }
}
