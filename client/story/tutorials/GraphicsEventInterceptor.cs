using Corvane.World;

namespace Corvane.Story;

/// <summary>Lets the player use one object while a tutorial blocks everything else.</summary>
public sealed class GraphicsEventInterceptor(SceneObject target, bool isPinned)
{
    /// <summary>Whether the object can be used until the tutorial ends. Otherwise only during the current step.</summary>
    public bool IsPinned => isPinned;

    public SceneObject uiTarget => target;

    /// <summary>Decides for each pointer event whether the object receives it. With null, the object receives all events.</summary>
    public Func<TutorialStep.Event, PointerEvent, bool>? predicate { get; set; }

    /// <summary>Returns whether an object belongs to the target: the target itself, a descendant of it, or a sign above it.</summary>
    public bool Covers(SceneObject thing) =>
        target.Alive() != null && (thing == target || thing.IsBelow(target) || target.Get<EntityBehaviour>()?.ui.Contains(thing) == true);
}
