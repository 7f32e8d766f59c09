using Corvane.World;

namespace Corvane.Story;

/// <summary>Lets the player use one object while a tutorial blocks everything else. The step decides which events the object receives.</summary>
public sealed class GraphicsEventInterceptor(SceneObject target, bool isPinned)
{
    /// <summary>How far the pointer may move between press and release for a click in the world, in pixels.</summary>
    const float ClickReach = 12;

    /// <summary>Whether the object can be used until the tutorial ends. Otherwise only during the current step.</summary>
    public bool IsPinned => isPinned;

    public SceneObject uiTarget => target;

    /// <summary>Tells the step about an event, which can end the step, and returns whether the object receives it. With null, it receives all events.</summary>
    public Func<TutorialStep.Event, PointerEvent, bool>? predicate { get; set; }

    /// <summary>Returns whether an object belongs to the target: the target itself, a descendant of it, or a sign above it.</summary>
    public bool Contains(SceneObject thing) =>
        target.Alive() != null && (thing == target || thing.IsBelow(target) || target.Get<EntityBehaviour>()?.ui.Contains(thing) == true);

    /// <summary>Tells the step about an event, which can end the step. Call this only once for each event.</summary>
    /// <returns>Whether the receiver may handle the event.</returns>
    public bool TellStep(PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        if (predicate == null)
            return true;
        // TutorialStep.Event takes the values of its pointer events from PointerKind.
        bool isAllowed = predicate((TutorialStep.Event)kind, e);
        // The world handles presses itself and receives no clicks, but the step may wait for one. Its answer doesn't matter: there is no click to pass on.
        bool isWorldClick = kind == PointerKind.Up && receiver.Get<IPointerClick>() == null && Vector2.Distance(e.Position, e.PressPosition) < ClickReach;
        if (isWorldClick)
            predicate(TutorialStep.Event.UIPointerClick, e);
        return isAllowed;
    }
}
