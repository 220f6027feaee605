namespace MorvellanUI;

/// <summary>
/// The four prizes of one boss box. The strip of the next box is the large red one.
/// </summary>
sealed class BossBoxList : Node
{
    const float MoveDelayTime = .1f,
        MoveDurationTime = 2,
        MoveStopTime = 1,
        Slowing = .02f,
        MaxDelay = .3f;

    readonly Band band;
    readonly BossBoxSlot[] Slots;

    /// <param name="step">The number of boxes before this one.</param>
    /// <param name="won">The prize slots of the boxes that have been opened.</param>
    /// <param name="isCurrent">Whether this box is opened next.</param>
    public BossBoxList(int step, int[] won, bool isCurrent)
    {
        bool isLocked = step > won.Length;
        Size = isCurrent ? (1032, 284) : (948, 156);
        band = Add(new Band(isCurrent, isLocked) { Size = Size, At = Size / 2 });
        float left = isCurrent ? 74 : 62,
            middle = Height / 2;
        var colour = isCurrent ? Cream : TextQuiet;
        if (isLocked)
            Add(new Picture("Goods/lock") { At = (left, middle - 32), Size = (56, 56) });
        else
            Add(
                BossBoxSlot.Words(
                    (left, middle - (isCurrent ? 44 : 32)),
                    isCurrent ? 34 : 28,
                    colour,
                    Fonts.Label
                )
            ).Term = "PopupBossBox/#Box";
        Add(
            BossBoxSlot.Words(
                (left, middle + (isLocked ? 32 : 18)),
                isCurrent ? 88 : 56,
                colour,
                Fonts.Title
            )
        ).Text = $"{step + 1}";
        Slots =
        [
            .. BossBoxTable.Shipped.Prizes.Select(
                (prize, i) =>
                    Add(
                        new BossBoxSlot(prize, BossBox.AmountOf(prize, step), isCurrent, isLocked)
                        {
                            At = (isCurrent ? 250 + i * 218 : 220 + i * 206, middle),
                        }
                    )
            ),
        ];
        if (step < won.Length)
            Slots[won[step]].MarkAsWon();
    }

    /// <summary>
    /// Runs the light over the slots until the prize is known and the light has slowed down onto
    /// it. Stops at once if there is no prize.
    /// </summary>
    public async Task PlayRandomSelectionEffect(
        Task<BossBoxPrize?> drawing,
        CancellationToken token
    )
    {
        float delay = MoveDelayTime,
            elapsed = 0;
        for (int slot = 0; ; slot = (slot + 1) % Slots.Length)
        {
            SetSelectedSlot(slot);
            if (drawing.IsCompleted)
            {
                if (await drawing is not { } prize)
                    return;
                if (prize.Index == slot && elapsed >= MoveDurationTime + MoveStopTime)
                {
                    Slots[slot].MarkAsWon();
                    return;
                }
            }
            // The light rests while the player is asked whether to try again.
            await Frames.Until(() => ViewManager.Instance?.GetPopup("YesNo") == null, token);
            await Frames.Seconds(delay, token);
            elapsed += delay;
            if (elapsed >= MoveDurationTime)
                delay = MathF.Min(delay + Slowing, MaxDelay);
        }
    }

    void SetSelectedSlot(int index)
    {
        foreach (var (i, slot) in Slots.Index())
            slot.Light = i == index ? SlotLight.Selected : SlotLight.Off;
        band.DarkBulbs = index % 2;
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
    }

    sealed class Band(bool isCurrent, bool isLocked) : Cutout
    {
        /// <summary>Darkens the even bulbs for 0 and the odd ones for 1.</summary>
        public int? DarkBulbs
        {
            get;
            set => Change(ref field, value);
        }

        protected override float Margin => isCurrent ? 60 : 0;

        protected override object BitmapKey => (isCurrent, isLocked, DarkBulbs);

        protected override Painting Painting => Painting.WhenThereIsTime;

        protected override void Paint(SKCanvas canvas)
        {
            if (!isCurrent)
            {
                canvas.Tint(Box(Bounds, 20), PageEdge.Fade(isLocked ? .32f : .2f));
                return;
            }
            var painter = new SceneryPainter(canvas, ReadingDesk.Colours);
            var strip = Box(Bounds, 28);
            canvas.Glow(strip, Lamp, 20);
            canvas.Tint(strip.Grown(5), BossBoxSlot.DarkRed);
            painter.Piece(strip, 0xe8502f, 0x8a1a22, 0, 3);
            for (int i = 0; i < 20; i++)
            {
                var bulbs = Disc(41 + i * 50, 19, 7).Disc(41 + i * 50, Height - 19, 7);
                if (i % 2 == DarkBulbs)
                    canvas.Tint(bulbs, BossBoxSlot.DarkRed);
                else
                    painter.Lit(bulbs, 16);
            }
        }
    }
}
