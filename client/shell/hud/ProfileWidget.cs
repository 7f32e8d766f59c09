namespace Corvane.Gui.Shell;

/// <summary>Shows something of the profile and follows the changes of its module.</summary>
public abstract class ProfileWidget<T> : UIComponent where T : Module<T>
{
    protected static T Module => Module<T>.InstanceReadonly;

    protected abstract void UpdateData();

    protected override void OnEnable()
    {
        // Calls it at once, too.
        OwnWhileEnabled(Module<T>.Follow(UpdateData));
    }
}
