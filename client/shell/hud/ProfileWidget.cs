namespace Corvane.Gui.Shell;

/// <summary>The base class of widgets that show data of a module. After changes of the module, a widget is updated once, before the next frame.</summary>
public abstract class ProfileWidget<T> : UIComponent, ILateUpdate where T : Module<T>
{
    bool _isOutdated;

    protected static T Module => Module<T>.InstanceReadonly;

    public void LateUpdate()
    {
        // Without a profile, the widget keeps showing the last values.
        if (!_isOutdated || Profile.current == null)
            return;
        _isOutdated = false;
        UpdateData();
    }

    protected abstract void UpdateData();

    /// <summary>Marks the widget as outdated, so that it is updated before the next frame is drawn.</summary>
    protected void Invalidate() => _isOutdated = true;

    protected override void OnEnable()
    {
        // If a profile is loaded, Follow also calls Invalidate immediately, so that LateUpdate shows the current values.
        OwnWhileEnabled(Module<T>.Follow(Invalidate));
        LateUpdate();
    }
}
