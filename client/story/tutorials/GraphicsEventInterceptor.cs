using Corvane.World;

namespace Corvane.Story;

/// <summary>Lets through to something on the screen what the running step allows.</summary>
public sealed class GraphicsEventInterceptor(SceneObject target, bool isPinned)
{
    /// <summary>It stays until the tutorial ends.</summary>
    public bool IsPinned => isPinned;

    public SceneObject uiTarget => target;

    /// <summary>Asked before each event is passed on. None passes all.</summary>
    public Func<TutorialStep.Event, PointerEvent, bool>? predicate { get; set; }

    /// <summary>It stands for this object: the target, a part of it, or a sign over it.</summary>
    public bool Covers(SceneObject thing) => target.Alive() != null && (thing == target || thing.IsBelow(target) || target.Get<EntityBehaviour>()?.ui.Contains(thing) == true);
}
