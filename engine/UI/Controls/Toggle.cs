namespace Engine;

public sealed class Toggle : Control, IPointerClick
{
    /// <summary>Raises <see cref="Changed"/> when the value changes, also from code.</summary>
    public bool IsOn
    {
        get;
        set
        {
            if (field == value || !value && Group is { AllowsNone: false } && Group.Current == this)
                return;
            field = value;
            Group?.Tell(this, value);
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>Toggles with the same group object: one of them is on.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            if (field == value)
                return;
            field?.Tell(this, false);
            field = value;
            if (IsOn)
                value?.Tell(this, true);
        }
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && CanUse)
            IsOn = !IsOn;
    }
}
