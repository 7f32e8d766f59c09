namespace Corvane.Gui.Shell;

/// <summary>Shows something of the profile and follows the changes of its module. However many there are in a frame, it is filled anew once.</summary>
public abstract class ProfileWidget<T> : UIComponent, ILateUpdate where T : Module<T>
{
    bool _isOutdated;

    protected static T Module => Module<T>.InstanceReadonly;

    public void LateUpdate()
    {
        // Without a profile it keeps what it shows.
        if (!_isOutdated || Profile.current == null)
            return;
        _isOutdated = false;
        UpdateData();
    }

    protected abstract void UpdateData();

    /// <summary>What it shows may have changed: it is filled anew before the frame is drawn.</summary>
    protected void Invalidate() => _isOutdated = true;

    protected override void OnEnable()
    {
        // Calls it at once, too, if there is a profile.
        OwnWhileEnabled(Module<T>.Follow(Invalidate));
        LateUpdate();
    }
}
