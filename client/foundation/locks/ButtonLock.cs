namespace Corvane;

/// <summary>Disables a button while it is locked.</summary>
/// <param name="button">The object with the <see cref="Control"/>.</param>
public sealed class ButtonLock(SceneObject button) : NestedLock(locked => button.Get<Control>()!.Interactable = !locked);
