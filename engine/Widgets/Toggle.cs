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

    /// <summary>shown while it is on</summary>
    public Node? Mark
    {
        get;
        set
        {
            field = value;
            value?.Active = isOn;
        }
    }

    /// <summary>the toggles among which at most one is on</summary>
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

    /// <summary>sets it without Changed, also for the others of its group</summary>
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

    /// <summary>whether a click may turn the last one off</summary>
    public bool AllowsNone { get; init; }

    /// <summary>the one that is on</summary>
    public Toggle? On(Toggle? besides = null) =>
        Toggles.Find(toggle => toggle.IsOn && toggle != besides);
}
