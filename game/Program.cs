using MorvellanCore;
using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanUI;
using SkiaSharp;

return GameWindow.Run("Morvellan", Open, Icon);

static void Open()
{
    var sounds = new SoundPlayer { audioBundle = Sounds.All };
    Loop.Open(new Scene("Title") { Children = [new Paper()], Components = [sounds] });
    sounds.PlayNewBGMByPath(["Title"], fade: 1);
    MakeSounds().Forget();
}

/// The first frame comes before them.
static async Task MakeSounds()
{
    await Frames.Until(() => Clock.Frame > 1);
    await Sounds.All.Prepare();
}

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
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        Log.Info($"Pressed: {(isLit ? "lit" : "dark")}");
    }
}
