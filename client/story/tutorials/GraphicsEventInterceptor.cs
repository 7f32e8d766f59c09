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

    /// <summary>Tells the step about an event, which can end the step, and returns whether the object receives it. Null lets it receive all events.</summary>
    public Func<TutorialStep.Event, PointerEvent, bool>? predicate { get; set; }

    /// <summary>Returns whether an object belongs to the target: the target itself, a descendant of it, or a sign above it.</summary>
    public bool Contains(SceneObject thing) =>
        target.Alive() != null && (thing == target || thing.IsBelow(target) || target.Get<EntityBehaviour>()?.ui.Contains(thing) == true);

    /// <summary>Tells the step about an event, which can end it, and returns whether the receiver may handle the event. Call this once for each event.</summary>
    public bool TellStep(PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        if (predicate == null)
            return true;
        bool isAllowed = predicate(TutorialStep.ToEvent(kind), e);
        // The world receives no clicks, only presses and releases. But the step may be waiting for a click there.
        bool hasMoved = Vector2.Distance(e.Position, e.PressPosition) >= ClickReach;
        if (kind == PointerKind.Up && !hasMoved && receiver.Get<IPointerClick>() == null)
            predicate(TutorialStep.Event.UIPointerClick, e);
        return isAllowed;
    }
}
