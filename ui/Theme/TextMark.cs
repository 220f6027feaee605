namespace MorvellanUI;

/// <summary>A piece of paper with a short text on it.</summary>
public abstract class TextMark(Label label) : Node
{
    public Label Label => label;

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    public string Term
    {
        get => label.Term;
        set => label.Term = value;
    }
}
