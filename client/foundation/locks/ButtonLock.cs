namespace Corvane;

/// <summary>A lock that disables a button until all callers have released it.</summary>
/// <param name="button">The object with the <see cref="Control"/>.</param>
public sealed class ButtonLock(SceneObject button) : NestedLock(locked => button.Get<Control>()!.Interactable = !locked);
