namespace MorvellanEngine;

/// <summary>A button that is on or off.</summary>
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

    /// <summary>A node that is active while the toggle is on.</summary>
    public Node? Mark
    {
        get;
        set
        {
            field = value;
            value?.Active = isOn;
        }
    }

    /// <summary>The group in which at most one toggle is on.</summary>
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

    /// <summary>
    /// Sets the state without raising Changed on this toggle or the others of its group.
    /// </summary>
    public void SetQuietly(bool value) => Switch(value, static toggle => toggle.SetQuietly(false));

    /// <summary>When false, a click raises Clicked but leaves the state as it is.</summary>
    protected virtual bool CanSwitch => true;

    public override void Click()
    {
        if (!Interactable)
            return;
        if (CanSwitch && (!isOn || Group is not { AllowsNone: false }))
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

    /// <summary>Whether a click may turn off the only toggle that is on.</summary>
    public bool AllowsNone { get; init; }

    /// <summary>Returns the toggle that is on, if any.</summary>
    public Toggle? On(Toggle? besides = null) =>
        Toggles.Find(toggle => toggle.IsOn && toggle != besides);
}
