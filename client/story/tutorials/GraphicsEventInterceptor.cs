using Corvane.World;

namespace Corvane.Story;

/// <summary>Lets the player use one object while a tutorial blocks everything else.</summary>
public sealed class GraphicsEventInterceptor(SceneObject target, bool isPinned)
{
    /// <summary>How far the pointer may move between press and release for a click in the world, in pixels.</summary>
    const float ClickReach = 12;

    /// <summary>Whether the object can be used until the tutorial ends. Otherwise only during the current step.</summary>
    public bool IsPinned => isPinned;

    public SceneObject uiTarget => target;

    /// <summary>The step's decision whether the object receives an event, which can also end the step. With null, the object receives all events.</summary>
    public Func<TutorialStep.Event, PointerEvent, bool>? predicate { get; set; }

    /// <summary>Returns whether an object belongs to the target: the target itself, a descendant of it, or a sign above it.</summary>
    public bool Contains(SceneObject thing) =>
        target.Alive() != null && (thing == target || thing.IsBelow(target) || target.Get<EntityBehaviour>()?.ui.Contains(thing) == true);

    /// <summary>Asks the step whether an object receives an event. Call this only once for each event, because the answer can end the step.</summary>
    public bool Ask(PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        if (predicate == null)
            return true;
        // TutorialStep.Event takes its values from PointerKind.
        bool isAllowed = predicate((TutorialStep.Event)kind, e);
        // The world handles presses itself and never receives clicks, so the step is told about them here.
        bool isWorldClick = kind == PointerKind.Up && receiver.Get<IPointerClick>() == null && Vector2.Distance(e.Position, e.PressPosition) < ClickReach;
        if (isWorldClick)
            predicate(TutorialStep.Event.UIPointerClick, e);
        return isAllowed;
    }
}
