/*
 * Plays the fusion as one tween with a continuation. Init fills both stones, shows the old rune's
 * options, starts the reel on the gained slot and draws the stones together; when that tween ends,
 * ShowResult swaps in the new rune and the confirm button. Skipping completes the same tween, so
 * both ways lead to the one ending. The field drawing tells OnBack which phase the popup is in.
 */
namespace MorvellanUI;

/// <summary>
/// Reveals a finished fusion: the two stones are drawn together while the spinner runs, and the new
/// rune flips up. A click or the back key skips ahead.
/// </summary>
[Popup("RuneFusionAcquired")]
public sealed partial class PopupRuneFusionAcquired : PopupBase
{
    const int SpinnerTexts = 16;
    /// <summary>
    /// The stones take 3.5 seconds and the reel 3, so the reel rests on the gained text for half a
    /// second before the result appears.
    /// </summary>
    const float SpinSeconds = 3,
        DrawSeconds = SpinSeconds + .5f,
        duration = .3f,
        textStartScale = 2,
        optionStartScale = 10;

    Tween? drawing;

    public void Init(FusionPlan plan, string newId)
    {
        var (orgId, rank, option) = plan;
        string gained = RuneDef.GetOptions(newId)[option];
        target.Init(orgId, rank);
        material.Init(plan.Material, rank);
        // Has to come before the spin starts: filling a row goes through ShowEmpty, which switches
        // its spinner off.
        Describe(orgId, rank);
        options[option].IsLit = true;

        // A fixed fusion has no reel, so spin stays null and the row keeps what Describe showed.
        var spin = plan.IsFixedFusion
            ? null
            : options[option].SpinToLast(Reel(orgId, gained), SpinSeconds);
        SoundPlayer.Instance?.PlayUISound(Sounds.Fusion);
        drawing = Merging
            .DrawTogether(target, material, DrawSeconds, GradeTab.ColourOf(rank))
            .Then(() =>
            {
                // After a skip the reel may still be running, and would go on moving a spinner
                // that Describe hides.
                spin?.Kill();
                ShowResult(newId, rank, option);
            });
        rays.FadeTo(1, DrawSeconds, Ease.QuadIn).InRealTime();
    }

    /// <summary>
    /// While the stones move, back only skips to the result; the usual handling applies once the
    /// tween is no longer active.
    /// </summary>
    public override void OnBack()
    {
        if (drawing is { IsActive: true })
            OnClickSkip();
        else
            base.OnBack();
    }

    protected override void OnCreate()
    {
        skipButton.Clicked += OnClickSkip;
        confirmButton.Clicked += () => Hide();
        result.Clicked += result.ShowTooltip;
    }

    /// <summary>
    /// Up to 16 random texts with the gained one last, because SpinToLast stops on the last entry.
    /// It is described at rank 1, as ShowOption does for added options.
    /// </summary>
    static string[] Reel(string id, string gained) =>
        [
            .. MorvellanCoreUtil
                .Shuffle(RuneDef.GetAddableOptionTexts(id).ToList())
                .Take(SpinnerTexts),
            RuneManager.infos[gained].GetDescription(1),
        ];

    void OnClickSkip() => drawing?.Complete();

    void ShowResult(string id, int rank, int option)
    {
        target.Active = material.Active = skipButton.Active = false;
        result.Init(id, rank);
        Merging.FlipUp(result, GradeTab.ColourOf(rank), isGrand: true);
        Merging.Flash(this, .85f);
        SoundPlayer.Instance?.PlayUISound(Sounds.RuneFusionAcquired);
        Describe(id, rank);
        Stamp(options[option].Stone, optionStartScale);
        Stamp(runeName, textStartScale);
        Stamp(RankBg, textStartScale);
        confirmButton.Active = true;
    }

    void Describe(string id, int rank)
    {
        options.Show(id, rank);
        runeName.Term = RuneManager.GetNameTerm(rank, id);
        (RankBg.Grade, RankBg.Label.Term) = (rank, RuneManager.GetRankTerm(rank, id));
    }

    /// <summary>
    /// Jumps to the large scale and shrinks to 1 within .3 seconds, like a stamp coming down.
    /// </summary>
    static void Stamp(Node node, float startScale)
    {
        node.Scale = Vec2.One * startScale;
        node.ScaleTo(1, duration, Ease.Linear).InRealTime();
    }
}
