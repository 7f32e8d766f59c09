using Corvane.World;

namespace Corvane.Story;

// Decides what the player can do with the objects in the world until the step ends. Without a filter, that is nothing.
public sealed partial class TutorialStep
{
    /// <summary>Decides about taps on objects.</summary>
    Filter<Event, IDefaultTapHandler>? _tapFilter;

    /// <summary>Decides on which objects the player can use tools, such as a sickle.</summary>
    Filter<object>? _raycastFilter;

    bool _worldAllowed;

    /// <summary>Returns whether the step allows an event on an object, such as a tap.</summary>
    public bool CheckWorldEvents(Event what, IDefaultTapHandler target)
    {
        bool isAllowed = Apply(_tapFilter?.Invoke(what, target) ?? Result.Deny);
        // Other events are checked too often to be logged.
        if (!isAllowed && what == Event.WorldObjectTap)
            App.Pointers.Ignore((target as Component)?.Object, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Returns whether the step allows the use of a tool on an object.</summary>
    public bool CheckWorldRaycast<T>(T target) where T : class => Apply(_raycastFilter?.Invoke(target) ?? Result.Deny);

    ITutorialStep ITutorialStep.FilterWorldEvents(Filter<Event, IDefaultTapHandler> filter)
    {
        AllowWorld();
        return CombineFilters(ref _tapFilter, filter);
    }

    // Unlike the other methods, this doesn't let pointer events reach the world.
    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter) => CombineFilters(ref _raycastFilter, filter);

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        return CombineFilters(ref _raycastFilter, about => about is T fitting ? filter?.Invoke(fitting) ?? Result.Allow : Result.Deny);
    }

    /// <summary>Lets pointer events reach the world. Does nothing after the end of the step.</summary>
    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }

    /// <summary>Adds a filter for tools. The highest <see cref="Result"/> counts, so <c>DenyAndFinish</c> overrules <c>Allow</c>, unlike for events.</summary>
    TutorialStep CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        slot = slot is not { } first ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
        return this;
    }
}
