/*
 * Fills one board with monsters, bars, buffs, figures, orbs and cards and keeps them all moving.
 * Each group is made by Many, which calls a maker with the index and adds a Float to the node. The
 * maker has to set the node's place, because Float takes that place as its centre when it starts.
 * Puppet also leans by itself, on top of the floating.
 */
using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI.Kit;
using MorvellanUI.Monsters;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace Morvellan.Gallery;

public static class Crowds
{
    /// more than any fight shows, and all of it in motion: what "./bench frame" measures
    public static Node Bustle() =>
        new Board
        {
            Children =
            [
                .. Monsters(),
                .. Many(60, Figure),
                .. Many(10, i => new Orb { At = (90 + i * 100, 1180), Element = (EElement)(i % 5), Glow = .8f }),
                .. Many(12, Card),
            ],
        };

    static IEnumerable<Node> Many(int count, Func<int, Node> make)
    {
        for (int i = 0; i < count; i++)
        {
            var node = make(i);
            // The offset puts neighbours out of step. A full turn takes about 17 nodes, so node 17
            // moves almost together with node 0.
            node.Add(new Float { Offset = i * .37f });
            yield return node;
        }
    }

    static IEnumerable<Node> Monsters()
    {
        // Pyogo is named first and left out of the rest, so it can't appear twice. Three keys are
        // needed, as keys[i] is read for 0 to 2.
        string[] keys = ["Pyogo", .. MonsterPicture.All.Keys.Where(key => key != "Pyogo").Take(2)];
        return Many(3, i => new Puppet(MonsterPicture.All[keys[i]]) { At = (196 + i * 344, 800) })
            .Concat(
                Many(3, i => new Bar { At = (196 + i * 344, 840), Size = (220, 26), Value = .3f + i * .2f, Text = $"{12 + i}/40" })
            )
            .Concat(Many(24, i => Buff(i)));
    }

    static BuffIcon Buff(int i)
    {
        string[] icons = ["angry-eyes", "poison-bottle", "layered-armor", "fire", "lightning-trio", "sunbeams", "crystal-wand", "dripping-goo"];
        // Eight buffs go to each monster, in two rows of four. Index 13 belongs to monster 1,
        // column 1, row 1, and lands at (514, 948).
        return new()
        {
            At = (196 + i / 8 * 344 + (i % 4 - 1.5f) * 52, 890 + i % 8 / 4 * 58),
            Picture = $"Icon/{icons[i % 8]}",
            Colour = ((EElement)(i % 4)).Tones.Main,
            Value = $"{i % 9 + 1}",
            IsHarmful = i % 3 == 0,
        };
    }

    static Label Figure(int i) =>
        new()
        {
            At = (100 + i % 10 * 98, 90 + i / 10 * 62),
            Size = (96, 50),
            Face = i % 2 == 0 ? Fonts.Title : Fonts.Label,
            TextSize = 34,
            Outline = i % 3,
            Align = Vec2.Half,
            Text = $"{i * 7}",
        };

    static SpellCard Card(int i) =>
        new()
        {
            At = (170 + i % 6 * 148, 1420 + i / 6 * 250),
            Scale = (.6f, .6f),
            Picture = i % 2 == 0 ? "Spell/Fireball" : "Spell/FrozenShield",
            Element = (EElement)(i % 4),
            Title = { Text = $"Spell {i + 1}" },
            Text = { Text = "Deal <color=red>9</color> damage. Each cast adds <color=red>3</color> more until the fight ends." },
            Cooldown = "2",
            Cost = [new(EElement.Red), new(EElement.Blue)],
            State = i % 3 == 0 ? CardState.Ready : CardState.Short,
            IsLit = true,
        };

    /// floats about its place
    sealed class Float : Component
    {
        Vec2 home;

        public float Offset { get; init; }

        /// <summary>
        /// Taken once at the start; reading the place again later would add the movement to itself.
        /// </summary>
        protected override void OnStart() => home = Owner.At;

        protected override void OnUpdate()
        {
            // The remainder is taken before the cast to float, so precision doesn't fall as the
            // clock grows; sine and cosine repeat, so nothing jumps.
            var (sin, cos) = MathF.SinCos((float)(Clock.Now * 2 % MathF.Tau) + Offset);
            Owner.At = home + (sin * 9, cos * 6);
        }
    }

    /// a monster that sways in poses
    sealed class Puppet : Cutout
    {
        readonly MonsterPicture monster;
        float lean;

        public Puppet(MonsterPicture monster)
        {
            this.monster = monster;
            Size = (monster.Size, monster.Size);
            // At marks the middle of the bottom edge, the same point from which Paint draws the
            // monster.
            Pivot = (.5f, 1);
        }

        protected override float Margin => 80;

        protected override object Look => (monster, lean);

        /// <summary>
        /// Rounds the sway to steps of about .37, so the lean changes in jerks and stays equal
        /// between them: a sway of .5 becomes 1.35, then 1, then .37.
        /// </summary>
        protected override void OnUpdate() =>
            Change(ref lean, MathF.Round(StopMotion.Sway(At.X) * 2.7f) / 2.7f);

        protected override void Paint(SKCanvas canvas) =>
            monster.Draw(canvas, Width / 2, Height, Width, lean: lean);
    }
}
