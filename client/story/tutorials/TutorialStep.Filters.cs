using Corvane.World;

namespace Corvane.Story;

// The filters of the step. They decide what the player can do until it ends, and can also end it.
public sealed partial class TutorialStep
{
    /// <summary>Decides about pointer events on the objects that the step has made usable. Null allows all of them.</summary>
    Filter<Event, PointerEvent>? _uiFilter;

    /// <summary>Called with each click on an object that the step has made usable.</summary>
    Action<PointerEvent>? _clicked;

    /// <summary>Decides about taps on objects in the world. Null allows none.</summary>
    Filter<Event, IDefaultTapHandler>? _tapFilter;

    /// <summary>Decides on which objects in the world the player can use tools, such as a sickle. Null allows none.</summary>
    Filter<object>? _raycastFilter;

    /// <summary>Whether clicks reach the world. The filters then decide about them.</summary>
    bool _worldAllowed;

    /// <summary>Returns whether the step allows an event on an object in the world, such as a tap.</summary>
    public bool CheckWorldEvents(Event what, IDefaultTapHandler target)
    {
        bool isAllowed = Apply(_tapFilter?.Invoke(what, target) ?? Result.Deny);
        // Other events are checked too often to be logged.
        if (!isAllowed && what == Event.WorldObjectTap)
            App.Pointers.Ignore((target as Component)?.Object, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Returns whether the step allows the use of a tool on an object in the world.</summary>
    public bool CheckWorldRaycast<T>(T target) where T : class => Apply(_raycastFilter?.Invoke(target) ?? Result.Deny);

    ITutorialStep ITutorialStep.FilterUIEvents(Filter<Event, PointerEvent> filter) => CombineFilters(ref _uiFilter, filter);

    ITutorialStep ITutorialStep.OnClick(Action<PointerEvent> clicked) => Change(() => _clicked += clicked);

    ITutorialStep ITutorialStep.FilterWorldEvents(Filter<Event, IDefaultTapHandler> filter)
    {
        AllowWorld();
        return CombineFilters(ref _tapFilter, filter);
    }

    // Unlike the other methods for the world, this doesn't let clicks reach it.
    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter) => CombineFilters(ref _raycastFilter, filter);

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        return CombineFilters(ref _raycastFilter, about => about is T fitting ? filter?.Invoke(fitting) ?? Result.Allow : Result.Deny);
    }

    /// <summary>Lets clicks reach the world. Does nothing after the end of the step.</summary>
    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }

    /// <summary>Returns whether an object that the step has made usable receives a pointer event.</summary>
    bool FilterUIPredicate(Event what, PointerEvent e)
    {
        if (what == Event.UIPointerClick)
            _clicked?.Invoke(e);
        return Apply(_uiFilter?.Invoke(what, e) ?? Result.Allow);
    }

    /// <summary>Adds a filter for events. An event is allowed if one of the filters allows it, and the step ends if one of them ends it.</summary>
    TutorialStep CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        var first = slot;
        slot = first == null ? added : (what, about) => first(what, about) | added(what, about);
        return this;
    }

    /// <summary>Adds a filter for tools. The highest <see cref="Result"/> counts, so <c>DenyAndFinish</c> overrules <c>Allow</c>, unlike for events.</summary>
    TutorialStep CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        var first = slot;
        slot = first == null ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
        return this;
    }

    /// <summary>Ends the step if the decision of a filter says so. Returns whether the decision allows the event.</summary>
    bool Apply(Result decision)
    {
        if (decision is Result.DenyAndFinish or Result.AllowAndFinish)
            FinishNextFrame().Forget();
        return ToBool(decision);
    }

    static bool ToBool(Result decision) => decision is Result.Allow or Result.AllowAndFinish;

    /// <summary>Ends the step after the event that has caused this, so that the event can still reach its object.</summary>
    async Task FinishNextFrame()
    {
        await Wait.NextFrame;
        Finish();
    }
}
