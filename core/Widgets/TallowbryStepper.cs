using System.Globalization;

namespace MorvellanCore;

/// <summary>
/// A number between two bounds with buttons for one more, one less, the least and the most. Its
/// parts are the text "Number" and the buttons "PlusButton", "MinusButton", "MinButton" and
/// "MaxButton".
/// </summary>
public class TallowbryStepper : TallowbryMonoBehaviour
{
    public Action<int>? OnValueChanged;
    public int Min,
        Max;
    int val;

    /// <summary>Code may set it beyond the bounds, the buttons lead back into them.</summary>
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
        Allow(val < Max, "PlusButton", "MaxButton");
        Allow(Min < val, "MinusButton", "MinButton");
    }

    public void OnClickPlus() => Val = Bounded(val + 1);

    public void OnClickMinus() => Val = Bounded(val - 1);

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

    int Bounded(int value) => Math.Min(Math.Max(value, Min), Max);

    void Bind(string button, Action click) => buttons.GetValueOrDefault(button)?.Clicked += click;

    void Allow(bool isAllowed, params string[] names)
    {
        foreach (string name in names)
            buttons.GetValueOrDefault(name)?.Interactable = isAllowed;
    }
}
