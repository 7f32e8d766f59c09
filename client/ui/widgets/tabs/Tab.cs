namespace Corvane.Gui;

/// <summary>A tab of a <see cref="TabBar"/>. Derived classes determine its appearance.</summary>
public abstract class Tab : UISimpleObject, IPointerClick
{
    TabBar? _owner;

    protected Tab() => state = State.inactive;

    /// <summary>Identifies the tab in its bar. Often this is the page that the tab opens.</summary>
    public object? key { get; private set; }

    // The parts that SetData fills. Null if a derived class doesn't have them.
    protected Image? icon { get; init; }
    protected LText? text { get; init; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (state != State.disabled)
            _owner?.SetActiveTab(this);
    }

    /// <summary>Sets the text and the icon. If <paramref name="picture"/> is null, the icon stays the same.</summary>
    public virtual void SetData(LString caption, Sprite? picture = null)
    {
        text?.text = caption;
        if (picture != null)
            icon?.Sprite = picture;
    }

    /// <summary>Called when the tab is added to a bar.</summary>
    public virtual void SetOwner(TabBar owner, object key)
    {
        _owner = owner;
        this.key = key;
    }

    /// <summary>Called by the bar when its selection changes. To select a tab, call <see cref="TabBar.SetActiveTab(Tab)"/>.</summary>
    public virtual void SetActive(bool active) => state = active ? State.active : State.inactive;

    /// <summary>Disables a tab, or enables it again. Either way, the tab isn't active afterwards, until the bar selects it.</summary>
    public virtual void SetDisabled(bool disabled) => state = disabled ? State.disabled : State.inactive;

    protected override void OnEnable()
    {
        OwnWhileEnabled(OnStateChanged.Follow(() => UpdateView(useAnimation: true)));
        UpdateView(useAnimation: false);
    }

    /// <summary>Updates the appearance of the tab to match its state.</summary>
    protected abstract void UpdateView(bool useAnimation);
}
