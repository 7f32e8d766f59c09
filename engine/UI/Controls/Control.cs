namespace Engine;

/// <summary>Reacts to pointers. Handlers are plain properties: set them in the tree with <c>=</c>, add more with <c>+=</c>.</summary>
public abstract class Control : UIComponent, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    bool _isOver, _isPressed;

    /// <summary>The control's own flag.</summary>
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

    /// <summary>Running, its own flag set, and no group above forbids it.</summary>
    public bool CanUse => IsRunning && Interactable && GroupsAllow();

    public ControlState State { get; private set; }

    /// <summary>Told about every change of the state, to draw it.</summary>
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

    /// <summary>A group above changed what may be used.</summary>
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
