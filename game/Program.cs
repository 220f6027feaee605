using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;

return GameWindow.Run("Morvellan", () => Loop.Open(new Scene("Title") { Children = [new Paper()] }), Icon);

static void Icon(SKCanvas canvas) =>
    canvas.Lantern("spell-book", 8, 8, 112, new(0xffc65c, 0x9c3f12, 0xfff0a8), border: 24);

/// changes its colour when it is pressed
sealed class Paper : Button
{
    bool isLit;

    public Paper() => Fill();

    protected override void Draw(Canvas canvas)
    {
        using var paint = Paints.Fill(isLit ? Colours.Lamp : Colours.Night);
        canvas.Live.DrawRect(Bounds, paint);
    }

    public override void Click()
    {
        isLit = !isLit;
        Log.Info($"Pressed: {(isLit ? "lit" : "dark")}");
    }
}
