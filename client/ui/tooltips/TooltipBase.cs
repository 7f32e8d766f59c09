namespace Corvane.Gui;

/// <summary>A bubble that appears next to a part of a screen, its target, and points at it.</summary>
/// <remarks>Add the tooltip to the screen once, and show it as often as necessary. It closes when the player presses anything else.</remarks>
public abstract partial class TooltipBase : UIComponent, ISelectable, IPointerClick, IPointerDrag, IUpdate
{
    /// <summary>The target of the last <see cref="Show"/>.</summary>
    UIRect? _target;

    /// <summary>The event that refreshes the content while the tooltip is open, or null.</summary>
    IChangeEvent? _changeEvent;

    protected TooltipBase(params ReadOnlySpan<UIComponent> content)
    {
        Bubble.Add(content);
        Object.Active = false;
        Rect.IgnoresLayout = true;
        With = [new Column { FitsWidth = true, FitsHeight = true }, clickDelay];
        Children = [Bubble];
        // The tooltip can be destroyed while it is open.
        Own(() => Follow(null));
    }

    /// <summary>Whether the tooltip closes when the player presses anything else or when its target disappears. Otherwise, its owner must close it.</summary>
    public bool autoClose { get; set; } = true;

    protected ClickDelay clickDelay { get; } = new();

    /// <summary>The bubble. Subclasses add their parts to it, unless they pass them to the constructor.</summary>
    protected Bubble Bubble { get; } = new() { TailLength = Tail };

    // Clicks and drags on the tooltip have no effect, and don't reach what is behind it.
    void IPointerClick.OnPointerClick(PointerEvent e) => e.IsIgnored = true;
    void IPointerDrag.OnPointerDrag(PointerEvent e) { }

    public void Update()
    {
        // Checked in each frame, because targets don't report when they disappear.
        bool isTargetVisible = _target?.Object is { IsDestroyed: false, IsLive: true };
        // A press on the tooltip selects it, and a press elsewhere ends its selection.
        bool isSelected = App.Pointers.IsSelected(Object);
        if (autoClose && (!isTargetVisible || !isSelected))
            Close();
    }

    /// <summary>Shows the tooltip next to a target, in front of all other objects with the same parent, and selects it. Most other tooltips close.</summary>
    /// <param name="changeEvent">Calls <see cref="Refresh"/> when it is raised while the tooltip is open. Null if the content never changes.</param>
    public void Show(UIRect target, IChangeEvent? changeEvent)
    {
        _target = target;
        Object.SiblingIndex = -1;
        Object.Active = true;
        clickDelay.Begin();
        App.Pointers.Selected = Object;
        Follow(changeEvent);
        UpdateTooltipPosition();
        Bubble.Pop();
    }

    public virtual void Close()
    {
        Follow(null);
        Object.Active = false;
    }

    /// <summary>Called when the change event that was passed to <see cref="Show"/> is raised.</summary>
    protected virtual void Refresh() { }

    /// <summary>Called by <see cref="Show"/>. Tooltips with a fixed position override this.</summary>
    protected virtual void UpdateTooltipPosition() => MoveNextTo(_target!);

    /// <summary>Replaces the event that refreshes the content.</summary>
    void Follow(IChangeEvent? changeEvent)
    {
        _changeEvent?.OnChange -= OnChange;
        // Modules call a new handler immediately. That isn't a change, and OnChange ignores it because the field is still null.
        _changeEvent = null;
        changeEvent?.OnChange += OnChange;
        _changeEvent = changeEvent;
    }

    void OnChange()
    {
        if (_changeEvent != null)
            Refresh();
    }
}
