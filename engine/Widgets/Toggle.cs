namespace MorvellanEngine;

/// A button that is on or off.
public class Toggle : Button
{
    bool isOn;

    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            Switch(value, toggle => toggle.IsOn = false);
            Changed?.Invoke(value);
        }
    }

    /// shown while it is on
    public Node? Mark
    {
        get;
        set
        {
            field = value;
            value?.Active = isOn;
        }
    }

    /// the toggles among which at most one is on
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Toggles.Remove(this);
            field = value;
            value?.Toggles.Add(this);
        }
    }

    /// sets it without Changed, also for the others of its group
    public void SetQuietly(bool value) => Switch(value, static toggle => toggle.SetQuietly(false));

    public override void Click()
    {
        if (!Interactable)
            return;
        if (!isOn || Group is not { AllowsNone: false })
            IsOn = !isOn;
        base.Click();
    }

    void Switch(bool value, Action<Toggle> turnOff)
    {
        if (isOn == value)
            return;
        isOn = value;
        Mark?.Active = value;
        OnStateChange();
        if (value && Group?.On(besides: this) is { } other)
            turnOff(other);
    }
}

public sealed class ToggleGroup
{
    internal readonly List<Toggle> Toggles = [];

    /// whether a click may turn the last one off
    public bool AllowsNone { get; init; }

    /// the one that is on
    public Toggle? On(Toggle? besides = null) =>
        Toggles.Find(toggle => toggle.IsOn && toggle != besides);
}
