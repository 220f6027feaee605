using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI.Kit;

/// An answer on a page: a picture, what it does, and why it cannot be chosen.
public class ChoiceButton : StiffButton
{
    static readonly ButtonPaper plain = new(Rgb(0xfffaf0), Rgb(0xf6e3bf), Rgb(0xa57c4c), Colours.Text),
        chosen = new(Rgb(0xfff3c8), Rgb(0xffd587), LampEdge, Colours.Text) { Glows = true },
        closed = new(Rgb(0xd9c8a8), Rgb(0xd9c8a8), Rgb(0xd9c8a8), Rgb(0x85775f));

    readonly Picture picture = new() { IsOnPage = true, Size = (78, 78) };
    readonly Label text = new() { TextSize = 29, MinSize = 24, LineHeight = 1.276f, Align = (0, .5f) };
    readonly Label note = new()
    {
        Face = Fonts.Label,
        TextSize = 25,
        Colour = Rgb(0xa8382a),
        Active = false,
    };

    public ChoiceButton()
    {
        Size = (928, 112);
        Paper = plain;
        foreach (Node node in (Node[])[picture, text, note, Help])
            Face.Add(node);
    }

    public string Picture { get => picture.Path; set => picture.Path = value; }
    public string Text { get => text.Text; set => text.Text = value; }

    /// why it cannot be chosen
    public string Note
    {
        get => note.Text;
        set
        {
            note.Text = value;
            note.Active = value != "";
        }
    }

    public bool IsChosen { get => Paper == chosen; set => Paper = value ? chosen : plain; }

    /// the small button that explains what the answer speaks of
    public RoundButton Help { get; } = new()
    {
        Size = (54, 54),
        Text = "?",
        TextSize = 36,
        Anchor = (1, .5f),
        At = (-46, 0),
        Active = false,
    };

    protected override float Round => 20;

    protected override ButtonPaper OffPaper => closed;

    protected override void OnStateChange()
    {
        base.OnStateChange();
        picture.Lit = Interactable;
        text.Colour = CurrentPaper.Text;
    }

    protected override void Arrange()
    {
        base.Arrange();
        float middle = Face.Height / 2,
            width = Face.Width - 128 - (Help.Active ? 76 : 18),
            below = note.Active ? 32 : 0;
        picture.At = (57, middle);
        text.Size = (width, Face.Height - 12 - below);
        text.At = (116 + width / 2, middle - below / 2);
        note.Size = (width, 32);
        note.At = (116 + width / 2, middle + text.Preferred.Y / 2);
    }
}
