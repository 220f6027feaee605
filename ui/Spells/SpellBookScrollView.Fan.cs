namespace MorvellanUI;

/// <summary>How the cards move to their places, and the note beside them.</summary>
partial class SpellBookScrollView
{
    /// <summary>
    /// The y of the open card and of the strips in the middle, how far castable strips stand out,
    /// how much further the selected one does, and how far the fan sinks while it cannot be used.
    /// </summary>
    const float OpenY = 310,
        StripY = 322,
        CastableRise = 26,
        SelectedRise = 16,
        SinkDepth = 16;

    /// <summary>The y of the note beside the open card, and how far it lies on that.</summary>
    const float NoteY = 52,
        NoteOverlap = 14;

    /// <summary>How long the note says why a card was not lifted.</summary>
    const double RefusalSeconds = 1;

    /// <summary>
    /// How long a card follows the pointer until the others darken, and how long that takes. Whoever
    /// casts card after card sees no flicker.
    /// </summary>
    const float ShadeDelay = .3f,
        ShadeSeconds = .15f;

    /// <summary>
    /// Darkens the other cards while one follows the pointer that is not held, so that nobody overlooks
    /// that.
    /// </summary>
    readonly Shade shade = new()
    {
        Size = (HandRow.Width, 640),
        Anchor = Vec2.Half,
        Order = 3,
        Alpha = 0,
        LetsTouchesThrough = true,
    };

    /// <summary>For how long a card has followed the pointer without being held.</summary>
    float loose;

    /// <summary>The strength of the glow behind the open card.</summary>
    float glow;

    /// <summary>How far the fan has sunk while the player has to wait, from 0 to 1.</summary>
    float sunk;

    protected override void OnUpdate()
    {
        sunk = Math.Clamp(sunk + Clock.RealDelta / (IsPlayersTurn ? -.2f : .5f), 0, 1);
        glow = Math.Clamp(glow + Clock.RealDelta / (IsPlayersTurn ? .25f : -.08f), 0, 1);
        if (!IsPlayersTurn && !IsDrawing)
            Ghost.CancelDrag();
        loose = Ghost.IsLoose ? loose + Clock.RealDelta : 0;
        float darker = loose > ShadeDelay ? Clock.RealDelta : -Clock.RealDelta;
        shade.Alpha = Math.Clamp(shade.Alpha + darker / ShadeSeconds, 0, 1);
        if (open != null)
        {
            FollowPointer();
            int middle = OpenIndex;
            float[] places = row.Places(middle, open.HeldAt);
            for (int i = 0; i < places.Length; i++)
            {
                cards[i].Fit(row.Strips[i], row.OpenWidth(i));
                Place(cards[i], i - middle, places[i]);
            }
            prints.Advance(cards, middle);
        }
        LiftWaiting();
        ShowNote();
    }

    /// <summary>
    /// Moves a card towards its place: that of its centre if it is open, else of its outer edge.
    /// </summary>
    void Place(HandCard card, int distance, float x)
    {
        float y = OpenY;
        bool isCastable = StaysCastable(card);
        if (distance != 0)
        {
            x -= Math.Sign(distance) * card.StripSize.X / 2;
            float aside = 2 * x / Width - 1;
            y = StripY + 24 * aside * aside;
            if (isCastable)
                y -= CastableRise + (card.Core == book!.Selected ? SelectedRise : 0);
        }
        card.ReachesTo = distance == 0 ? open!.Reach : null;
        int order = distance == 0 ? 1 : -Math.Abs(distance);
        if (card.Order != order)
            card.Order = order;
        card.Approach((x, y + SinkDepth * Ease.QuadInOut.At(sunk)), Math.Sign(distance));
        card.Light(isCastable ? glow * Breath.Now : 0);
    }

    /// <summary>
    /// Says why a card was not lifted, or else why the open one cannot be cast or would hurt nobody:
    /// beside its top, or above its strip.
    /// </summary>
    void ShowNote()
    {
        bool isRefusal = Clock.RealNow < refusedUntil && refused.Exists();
        if (open == null || !isRefusal && (!IsPlayersTurn || IsDragging))
        {
            note.Show(null);
            return;
        }
        var card = isRefusal ? refused! : open.Card;
        float aside = card.Openness * ((card.Width + note.Width) / 2 - NoteOverlap);
        bool isRight = card.At.X + aside + note.Width / 2 <= Width;
        float x = card.At.X + (isRight ? aside : -aside);
        note.At = (Math.Clamp(x, note.Width / 2, Width - note.Width / 2), NoteY);
        if (IsPlayersTurn && !card.IsLifted && CanCast(card))
        {
            note.ShowProtection(
                ActionManager.ProtectionFrom(card.Core, Combat.Current?.EnemyCamp.Characters ?? [])
            );
            return;
        }
        note.Show(
            !IsPlayersTurn ? "SpellState/#Unavailable"
            : !card.IsLifted ? ReasonOf(card)
            : isRefusal ? "SpellState/#Unavailable"
            : null
        );
    }

    /// <summary>The term that says why a card cannot be cast, or null if it can.</summary>
    static string? ReasonOf(HandCard card)
    {
        if (card.IsGone)
            return card.Core.Info.SnackId == ESnack.None
                ? "SpellSummary/#Passive"
                : "SpellState/#Eaten";
        var info = card.Core.Info;
        return Spell.ShownStateOf(card.Core) switch
        {
            ESpellState.Available or ESpellState.Invalid => null,
            // Each spell that has a condition of its own has a text that names it.
            ESpellState.NotAllowed =>
                $"SpellState/#NotAllowed_{(info.SnackId == ESnack.None ? info.BaseName : info.SnackId)}",
            var state => $"SpellState/#{state}",
        };
    }

    /// <summary>Costs no bitmap, as it is seldom seen.</summary>
    sealed class Shade : Node
    {
        const float EdgeHeight = 90;

        protected override void Draw(Canvas canvas)
        {
            using var dark = Vertical(0, EdgeHeight, Ink.Fade(0), Ink.Fade(.5f * canvas.Alpha));
            canvas.Live.DrawRect(Bounds, dark);
        }
    }
}
