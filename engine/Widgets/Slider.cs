namespace MorvellanEngine;

/// <summary>
/// Selects a value from 0 to 1 along its width. When not interactable, it serves as a progress bar.
/// </summary>
public class Slider : Widget, IDragHandler
{
    float value;

    public event Action<float>? Changed;

    public float Value
    {
        get => value;
        set
        {
            float old = this.value;
            SetQuietly(value);
            if (this.value != old)
                Changed?.Invoke(this.value);
        }
    }

    /// <summary>The number of equal steps from 0 to 1, or 0 for a continuous value.</summary>
    public int Steps { get; init; }

    /// <summary>A child whose width follows the value.</summary>
    public Node? Filling
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    }

    /// <summary>A child whose position follows the value.</summary>
    public Node? Handle
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    }

    public override bool IsPressed => IsHeld;

    /// <summary>Sets the value without raising Changed.</summary>
    public void SetQuietly(float value)
    {
        value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
        this.value = Steps > 0 ? MathF.Round(value * Steps) / Steps : value;
        UpdateParts();
        OnStateChange();
    }

    public override void OnPointerDown(PointerEvent touch)
    {
        base.OnPointerDown(touch);
        SetFromPointer(touch);
    }

    public void OnDragBegin(PointerEvent drag) => SetFromPointer(drag);

    public void OnDrag(PointerEvent drag) => SetFromPointer(drag);

    public void OnDragEnd(PointerEvent drag) { }

    protected override void OnResize() => UpdateParts();

    void SetFromPointer(PointerEvent touch)
    {
        if (Interactable && Width > 0)
            Value = FromScreen(touch.Position).X / Width;
    }

    void UpdateParts()
    {
        Handle?.Anchor = (value, .5f);
        if (Filling == null)
            return;
        Filling.Anchor = Filling.Pivot = Vec2.Zero;
        Filling.Size = (value * Width, Height);
    }
}
