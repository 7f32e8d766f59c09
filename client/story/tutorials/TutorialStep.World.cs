using Corvane.World;

namespace Corvane.Story;

// Decides what the player can do with the objects in the world until the step ends: tap them, and use tools on them, such as a sickle.
public sealed partial class TutorialStep
{
    /// <summary>Decides about taps on objects. Null allows none.</summary>
    Filter<Event, IDefaultTapHandler>? _tapFilter;

    /// <summary>Decides on which objects the player can use tools. Null allows none.</summary>
    Filter<object>? _raycastFilter;

    bool _worldAllowed;

    /// <summary>Returns whether the step allows an event on an object, such as a tap. The event can also end the step.</summary>
    public bool CheckWorldEvents(Event what, IDefaultTapHandler target)
    {
        bool isAllowed = CarryOut(_tapFilter?.Invoke(what, target) ?? Result.Deny);
        // Other events are checked too often to be logged.
        if (!isAllowed && what == Event.WorldObjectTap)
            App.Pointers.Ignore((target as Component)?.Object, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Returns whether the step allows the use of a tool on an object. The use can also end the step.</summary>
    public bool CheckWorldRaycast<T>(T target) where T : class => CarryOut(_raycastFilter?.Invoke(target) ?? Result.Deny);

    ITutorialStep ITutorialStep.FilterWorldEvents(Filter<Event, IDefaultTapHandler> filter)
    {
        AllowWorld();
        return CombineFilters(ref _tapFilter, filter);
    }

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        filter ??= _ => Result.Allow;
        return CombineFilters(ref _raycastFilter, target => target is T fitting ? filter(fitting) : Result.Deny);
    }

    // Unlike the other methods, this doesn't let pointer events reach the world.
    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter) => CombineFilters(ref _raycastFilter, filter);

    /// <summary>Lets pointer events reach the world. Does nothing after the end of the step.</summary>
    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }
}
