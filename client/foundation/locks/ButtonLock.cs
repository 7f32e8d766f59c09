namespace Corvane;

/// <summary>While it is locked, the button can't be pressed.</summary>
public sealed class ButtonLock(Control button) : NestedLock
{
    protected override void SetLocked(bool locked) => button.Interactable = !locked;
}
