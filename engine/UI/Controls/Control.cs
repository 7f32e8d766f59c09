namespace Engine;

/// <summary>The base of the engine's controls, such as <see cref="Button"/>. Set handlers with <c>=</c> in an initializer, add more with <c>+=</c>.</summary>
public abstract class Control : UIComponent, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    bool _isOver, _isPressed;

    /// <summary>Whether this control may be used. A <see cref="CanvasGroup"/> can still disable it: see <see cref="CanUse"/>.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>Whether the control reacts to the player: it is running, <see cref="Interactable"/>, and not disabled by a <see cref="CanvasGroup"/>.</summary>
    public bool CanUse => IsRunning && Interactable && GroupsAllow();

    public ControlState State { get; private set; }

    /// <summary>Called with the new <see cref="State"/> after each change, so that the control can change its appearance.</summary>
    public Action<ControlState>? StateChanged { get; set; }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Button != MouseButton.Left || !CanUse)
            return;
        _isPressed = true;
        Refresh();
        OnPressed(e);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        _isPressed = false;
        Refresh();
    }

    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        _isOver = true;
        Refresh();
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        _isOver = false;
        Refresh();
    }

    internal override void Enter()
    {
        base.Enter();
        Refresh();
    }

    internal override void Leave()
    {
        base.Leave();
        _isOver = _isPressed = false;
    }

    /// <summary>Updates the states of all controls in a canvas group after the group has changed.</summary>
    internal static void RefreshBelow(CanvasGroup group)
    {
        if (!group.HasObject || !group.Object.IsLive)
            return;
        foreach (var control in group.Object.AllBelow<Control>())
            control.Refresh();
    }

    private protected virtual void OnPressed(PointerEvent e) { }

    void Refresh()
    {
        var state = !CanUse ? ControlState.Disabled
            : _isPressed && _isOver ? ControlState.Pressed
            : _isOver ? ControlState.Hovered
            : ControlState.Normal;
        if (state == State)
            return;
        State = state;
        StateChanged?.Invoke(state);
    }

    bool GroupsAllow()
    {
        for (var at = Object; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { IsRunning: true } group)
            {
                if (!group.Interactable)
                    return false;
                if (group.IgnoresAbove)
                    return true;
            }
        return true;
    }
}
