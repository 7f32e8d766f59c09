namespace Corvane.Gui;

/// <summary>One tab of a <see cref="TabBar"/>. Derived classes give it its look.</summary>
public abstract class Tab : UISimpleObject, IPointerClick
{
    TabBar? _owner;

    protected Tab() => state = State.inactive;

    /// <summary>What it stands for in its bar.</summary>
    public object? key { get; private set; }

    /// <summary>Where it shows its picture, if it has one.</summary>
    protected Image? icon { get; init; }

    protected LText? text { get; init; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (state != State.disabled)
            _owner?.SetActiveTab(this);
    }

    /// <summary>Without a picture it keeps the one it has.</summary>
    public virtual void SetData(LString caption, Sprite? picture = null)
    {
        text?.text = caption;
        if (picture != null)
            icon?.Sprite = picture;
    }

    public virtual void SetOwner(TabBar owner, object key)
    {
        _owner = owner;
        this.key = key;
    }

    public virtual void SetActive(bool active) => state = active ? State.active : State.inactive;

    public virtual void SetDisabled(bool disabled) => state = disabled ? State.disabled : State.inactive;

    protected override void OnEnable()
    {
        OwnWhileEnabled(OnStateChanged.Follow(AnimateView));
        UpdateView(useAnimation: false);
    }

    /// <summary>Shows the state.</summary>
    /// <param name="useAnimation">It has changed just now.</param>
    protected abstract void UpdateView(bool useAnimation);

    void AnimateView() => UpdateView(useAnimation: true);
}
