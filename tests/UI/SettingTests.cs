namespace Morvellan.Tests;

/// <summary>
/// Changes each control of each popup, and opens the popup anew after a restart. It must have kept
/// the change, unless it is only a filter or a choice for the moment, and the other controls must be
/// as before.
/// </summary>
public sealed class SettingTests : ScreenTest
{
    /// <summary>Parts of the places of controls that begin anew with each opening.</summary>
    static readonly string[] momentary =
    [
        "FilterChoice",
        "collapseTgl",
        "randomSeedResetToggle",
        "FixedFusionToggle",
        "UseCouponToggle",
        "gatewayDropdown",
        // Asks first.
        "countrySelector",
    ];

    public static TheoryData<string> Popups => [.. ViewManager.Catalogue.Keys.Order()];

    [Theory]
    [MemberData(nameof(Popups))]
    public void A_control_changes_no_other(string name)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        SettingSaveClass.Save();
        if (Open(name).Length < 2)
            return;
        for (int i = 0; i < Open(name).Length; i++)
        {
            var controls = Open(name);
            object[] before = [.. controls.Select(ValueOf)];
            string place = Pressables.PlaceOf(controls[i]);
            Change(controls[i]);
            object changed = ValueOf(controls[i]);
            ViewManager.Instance!.HideAllPopups();
            game.Run(1, frame: .1f);
            account.SignIn();
            SettingSaveClass.Load();
            object[] after = [.. Open(name).Select(ValueOf)];
            Assert.True(
                Equals(after.ElementAtOrDefault(i), changed) || momentary.Any(place.Contains),
                $"After a restart the change is lost: {place}"
            );
            if (after.Length == before.Length)
                for (int k = 0; k < after.Length; k++)
                    Assert.True(
                        k == i || Equals(after[k], before[k]),
                        $"Control {i + 1} of \"{name}\" also changes control {k + 1}"
                    );
        }
    }

    /// <summary>Opens the popup and returns its controls.</summary>
    Widget[] Open(string name)
    {
        foreach (var scene in Loop.Scenes.ToArray())
            Loop.Close(scene);
        game.Step();
        game.Open(new ViewManager());
        var popup = ViewManager.Instance!.ShowPopup(name)!;
        SampleContent.Give(popup);
        game.Run(.5f, frame: .1f);
        return
        [
            .. popup
                .All<Widget>()
                .Where(it =>
                    it is { Interactable: true } and (Slider or DropDown or Toggle { Group: null })
                ),
        ];
    }

    static void Change(Widget control)
    {
        switch (control)
        {
            case Toggle toggle:
                toggle.IsOn = !toggle.IsOn;
                break;
            case Slider slider:
                slider.Value = slider.Value > .5f ? 0 : 1;
                break;
            case DropDown { Options.Count: > 1 } menu:
                menu.Value = menu.Value > 0 ? 0 : 1;
                break;
        }
    }

    static object ValueOf(Widget control) =>
        control switch
        {
            Toggle toggle => toggle.IsOn,
            Slider slider => slider.Value,
            DropDown menu => menu.Value,
            _ => 0,
        };
}
