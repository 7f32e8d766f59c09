namespace Corvane;

/// <summary>While it is locked, the button can't be pressed, and shows it.</summary>
/// <param name="button">What bears the <see cref="Control"/>.</param>
public sealed class ButtonLock(SceneObject button) : NestedLock
{
    protected override void SetLocked(bool locked) => button.Get<Control>()!.Interactable = !locked;
}
