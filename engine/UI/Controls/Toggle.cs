namespace Engine;

public sealed class Toggle : Control, IPointerClick
{
    /// <summary>Whether the toggle is switched on. <see cref="Changed"/> is also called when code changes the value.</summary>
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

    /// <summary>The group to which the toggle belongs, or null. Only one toggle of a group can be on.</summary>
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
