using System.Globalization;

namespace MorvellanCore;

/// <summary>
/// A bounded number with buttons for plus, minus, minimum and maximum. It expects the text "Number"
/// and the buttons "PlusButton", "MinusButton", "MinButton" and "MaxButton".
/// </summary>
public class TallowbryStepper : TallowbryMonoBehaviour
{
    public Action<int>? OnValueChanged;
    public int Min,
        Max;
    int val;

    /// <summary>
    /// The current value. Code may set it out of bounds; the buttons clamp it again.
    /// </summary>
    public int Val
    {
        get => val;
        set
        {
            val = value;
            texts.GetValueOrDefault("Number")?.Text = value.ToString(CultureInfo.InvariantCulture);
            Refresh();
            OnValueChanged?.Invoke(value);
        }
    }

    public void Init(int min, int max, int val)
    {
        (Min, Max) = (min, max);
        Val = val;
    }

    public void Refresh()
    {
        SetInteractable(val < Max, "PlusButton", "MaxButton");
        SetInteractable(Min < val, "MinusButton", "MinButton");
    }

    public void OnClickPlus() => Val = Clamp(val + 1);

    public void OnClickMinus() => Val = Clamp(val - 1);

    public void OnClickMin() => Val = Min;

    public void OnClickMax() => Val = Max;

    protected override void OnCreate()
    {
        Bind("PlusButton", OnClickPlus);
        Bind("MinusButton", OnClickMinus);
        Bind("MinButton", OnClickMin);
        Bind("MaxButton", OnClickMax);
    }

    protected override void OnStart()
    {
        Val = Min;
        Max = Math.Max(Min, Max);
    }

    int Clamp(int value) => Math.Min(Math.Max(value, Min), Max);

    void Bind(string button, Action click) => buttons.GetValueOrDefault(button)?.Clicked += click;

    void SetInteractable(bool isInteractable, params string[] names)
    {
        foreach (string name in names)
            buttons.GetValueOrDefault(name)?.Interactable = isInteractable;
    }
}
