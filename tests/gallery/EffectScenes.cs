/*
 * Shows the combat effects as still pictures. FilmStrips lays out the single frames of the drawn
 * films, while Effects and Weapons divide the sequences of EffectManager between them by IsMonster
 * and pass the names to Play. Play arranges them in a grid and starts each effect twice, timed
 * backwards from the moment of the picture, so the start times depend on Taken.
 */
namespace Morvellan.Gallery;

public static class EffectScenes
{
    /// <summary>The frames of each film, side by side.</summary>
    public static Node FilmStrips() => new Board { Children = [new Strips()] };

    /// <summary>Every combat effect twice: in flight and on impact.</summary>
    [IntendedFault("TooSmall")]
    public static Node Effects() =>
        Play([.. EffectManager.effectSequences.Keys.Where(name => !IsMonster(name))], 4);

    /// <summary>The attack effect of each monster.</summary>
    [IntendedFault("TooSmall")]
    public static Node Weapons() =>
        Play([.. EffectManager.effectSequences.Keys.Where(IsMonster)], 5);

    /// <summary>
    /// A sequence counts as a monster's only if its name is exactly "Damaged_" and a key of
    /// MonsterPicture. Others that begin that way stay with Effects.
    /// </summary>
    static bool IsMonster(string effect) =>
        MonsterPicture.All.Keys.Any(monster => effect == $"Damaged_{monster}");

    static Board Play(string[] names, int columns)
    {
        const float scale = .5f;
        // The stage is drawn at half size, so the cells are measured in units twice as fine. The
        // cast keeps the fraction for rounding up: 10 names in 4 columns need 3 rows, not 2.
        float width = Screen.Width / scale / columns,
            height = Screen.Height / scale / MathF.Ceiling(names.Length / (float)columns);
        var effects = new EffectManager();
        var stage = new Node { Pivot = Vec2.Zero, Scale = (scale, scale) };
        foreach (var (place, name) in names.Index())
        {
            // Integer division gives the row before it is multiplied: place 5 of 4 columns is
            // column 1, row 1, counted from 0.
            Vec2 corner = (place % columns * width, place / columns * height);
            stage.Add(
                new Label
                {
                    At = corner + (width / 2, height - 30),
                    Size = (width - 20, 50),
                    TextSize = 40,
                    MinSize = 28,
                    MaxLines = 1,
                    Align = Vec2.Half,
                    Outline = 6,
                    Text = name,
                }
            );
            var flight = EffectManager.effectSequences[name].loop;
            // Counts from the start of the sequence to its impact. The first copy starts 60% of
            // that before the picture and is still in flight; the second has hit .13 seconds
            // before. With hit at .5 they start at about 1.07 and .74 seconds. Beyond about 1.23,
            // the second would have to start before the scene does.
            float hit = flight.delayTime + flight.waitTime;
            Start(
                name,
                corner + (width * .1f, height * .8f),
                corner + (width * .3f, height * .35f),
                hit * .6f
            );
            Start(
                name,
                corner + (width * .5f, height * .8f),
                corner + (width * .7f, height * .45f),
                hit + .13f
            );
        }
        stage.Add(effects);
        return new Board { Children = [stage] };

        void Start(string name, Vec2 from, Vec2 to, float before)
        {
            var (source, target) = (
                stage.Add(new Node { At = from }),
                stage.Add(new Node { At = to })
            );
            // The tween changes nothing and serves as a timer.
            Tween
                .Run(Taken - before, static _ => { })
                .Then(() =>
                    effects
                        .PlayEffectSequence(name, source, [target], new(EBuff.MagicPower), default)
                        .Forget()
                );
        }
    }

    /// <summary>The time in seconds at which ./look takes a scene's picture.</summary>
    const float Taken = 1 + 22 / 60f;

    sealed class Strips : Node
    {
        public Strips() => Fill();

        protected override void Draw(Canvas canvas)
        {
            Film[] films =
            [
                EffectFilms.Blow(new(0xff, 0x8a, 0x4a)),
                EffectFilms.Slash(new(0xff, 0xd0, 0x6a)),
                EffectFilms.Slash(new(0xff, 0x5a, 0x4a), 3),
                EffectFilms.Needle(),
                EffectFilms.Tear(),
                EffectFilms.Flames(),
                EffectFilms.Bolt(),
                EffectFilms.ShieldUp(),
            ];
            for (int y = 0; y < films.Length; y++)
            for (int x = 0; x < films[y].Length; x++)
            {
                var picture = films[y][x];
                float scale = .45f;
                var b = picture.Bounds;
                // Each frame is placed by its own bounds, so the frames of a film keep a common
                // origin although their sizes differ. A left bound of -20 puts the frame 9 to the
                // left of its cell's origin.
                canvas.Draw(
                    picture,
                    SKRect.Create(
                        60 + x * 106 + b.Left * scale,
                        110 + y * 210 + b.Top * scale,
                        b.Width * scale,
                        b.Height * scale
                    )
                );
            }
        }
    }
}
