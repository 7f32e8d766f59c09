using Corvane.World;

namespace Corvane.Story;

/// <summary>An object or a position over which the hand of a tutorial moves.</summary>
/// <param name="FindPoint">Returns the current position on the screen in pixels, or null while the object is hidden.</param>
/// <param name="FindReceiver">Returns the object there that reacts to the hand, or null.</param>
sealed record HandStop(Func<Vector2?> FindPoint, Func<IHandTarget?> FindReceiver)
{
    public static HandStop AtObject(SceneObject target) => new(
        () => target.Alive() is { IsLive: true } && !TutorialTargets.IsFaded(target) ? TutorialTargets.GetArea(target).Center : null,
        () => target.Alive()?.GetAbove<IHandTarget>());

    public static HandStop InWorld(Vector3 position) => new(
        () => TutorialTargets.ToScreen(position),
        () => WorldController.Instance?.CurrentScene?.RaycastHand(TutorialTargets.ToScreen(position)));

    public static HandStop OnScreen(Vector2 pixel) => new(() => pixel, () => null);
}
