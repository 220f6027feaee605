namespace MorvellanUI;

/// <summary>
/// Shows one scene of a story at a time. The next scene is painted unseen below it, and a page turn
/// uncovers it.
/// </summary>
sealed class StoryBook : Node
{
    const float TurnSeconds = .6f,
        FlapWidth = 300;

    readonly Prop flap = new(LayFlap, new(-FlapWidth - 60, 0, 90, Scenery.Height))
    {
        Active = false,
    };
    Node? shown,
        next;

    public StoryBook() => (Pivot, Size, Clips) = (Vec2.Zero, (Scenery.Width, Scenery.Height), true);

    protected override Node[] Nodes => [flap];

    /// <summary>Builds the next scene and paints it a little per frame.</summary>
    public Task Prepare(Template scene, CancellationToken stop)
    {
        var page = new Node
        {
            Pivot = Vec2.Zero,
            Size = Size,
            Clips = true,
            Alpha = 0,
            Children = [scene()],
        };
        next = Add(page, 0);
        return page.PaintAhead(stop);
    }

    /// <summary>Uncovers the prepared scene, and returns when its sheets begin to rise.</summary>
    public async Task TurnPage(float speed, CancellationToken stop)
    {
        var (old, page) = (shown, next!);
        (shown, next) = (page, null);
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
        var turn = old == null ? page.FadeTo(1, TurnSeconds) : Peel(old, page);
        turn.Speed = speed;
        await Frames.Until(() => turn.IsOver, stop);
        flap.Active = false;
        Release(old);
        old?.Destroy();
        RisingSheet.RaiseAll(page, speed);
    }

    protected override void OnDisable() => Release(this);

    static void Release(Node? node)
    {
        foreach (var layer in node?.All<LayerView>(evenInactive: true) ?? [])
            layer.Release();
    }

    static void LayFlap(SceneryPainter painter)
    {
        var back = Hand("M0 -20 L-250 -20 C-330 600 -300 1400 -190 1940 L0 1940 Z");
        painter.Canvas.Shadow(back, 0, 26, .7f);
        using var curl = new SKPaint { IsAntialias = true };
        curl.Shader = SKShader.CreateLinearGradient(
            new(-FlapWidth, 0),
            new(0, 0),
            [PageLow, Colours.Page, Colours.Page, PageEdge],
            SKShaderTileMode.Clamp
        );
        painter.Canvas.DrawPath(back, curl);
    }

    Tween Peel(Node old, Node page)
    {
        (page.Alpha, flap.Active) = (1, true);
        return Tween.Run(TurnSeconds, FoldAt, Ease.SineInOut).OwnedBy(this);

        void FoldAt(float progress)
        {
            float x = MathF.Round((Scenery.Width + FlapWidth) * (1 - progress));
            old.Size = (MathF.Min(x, Scenery.Width), Scenery.Height);
            flap.At = (x, 0);
        }
    }
}

/// <summary>A part of a scene that lies flat in the book until it is raised.</summary>
sealed class RisingSheet : Node
{
    const float Fold = 1420,
        RiseSeconds = .45f,
        SecondsApart = .12f;

    public RisingSheet()
    {
        (At, Pivot) = ((0, Fold), (0, Fold / Scenery.Height));
        (Size, Alpha) = ((Scenery.Width, Scenery.Height), 0);
    }

    /// <summary>Raises a scene's sheets, from back to front.</summary>
    public static void RaiseAll(Node scene, float speed)
    {
        foreach (var (index, sheet) in scene.All<RisingSheet>().Index())
        {
            var rise = Tween.Run(RiseSeconds, sheet.Raise, Ease.BackOut).OwnedBy(sheet);
            (rise.Delay, rise.Speed) = (index * SecondsApart, speed);
        }
    }

    void Raise(float share) => (Scale, Alpha) = ((1, share), share > .02f ? 1 : 0);
}
