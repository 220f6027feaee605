/*
 * Offers the name of each effect sequence in a drop-down and plays the chosen one when "Fire" is
 * clicked. Fire puts two temporary nodes on the effect layer, lets the sequence run between them,
 * floats a sample damage text and then removes both nodes.
 */
namespace MorvellanUI;

/// <summary>Plays any effect sequence between two fixed places of the fight's screen.</summary>
public sealed class EffectDebugger : Column
{
    readonly string[] names = [.. EffectManager.effectSequences.Keys];
    readonly PaperDropDown self = new();

    public EffectDebugger()
    {
        (Fit, Spacing) = (Fit.Both, (0, 8));
        // The options keep the order of names, so Fire can use the selected index to look up the
        // sequence.
        self.Options = [.. names.Select(name => new Option("") { Text = name })];
        self.SetQuietly(0);
    }

    protected override Node[] Nodes => [self, GlobalDebugPanel.Tool("Fire", () => Fire().Forget())];

    async Task Fire()
    {
        if (EffectManager.Instance is not { IsActive: true } effects)
            return;
        var from = effects.Add(new Node { At = (540, 1500) });
        var to = effects.Add(new Node { At = (800, 700) });
        await effects.PlayEffectSequence(names[self.Value], from, [to], default, Gone);
        var damage = to.Add(
            new Label
            {
                Face = Fonts.Title,
                TextSize = 64,
                Colour = Cream,
                Outline = 8,
                Fit = Fit.Both,
                Wraps = false,
                Text = "-1000 " + Terms.Translate("Common/#Common_HP"),
            }
        );
        // The text is a child of the target, so both nodes have to outlive this movement.
        await damage.MoveBy((0, -112), 1);
        from.Destroy();
        to.Destroy();
    }
}
