namespace Corvane.Story;

// Filters pointer events on the objects that the step has made usable. One of them can be the world: the part World filters what happens to its objects.
public sealed partial class TutorialStep
{
    /// <summary>Decides about pointer events on usable objects. Null allows all of them.</summary>
    Filter<Event, PointerEvent>? _uiFilter;

    /// <summary>Called with each click on a usable object, even if the filter then denies the click.</summary>
    Action<PointerEvent>? _clicked;

    ITutorialStep ITutorialStep.FilterUIEvents(Filter<Event, PointerEvent> filter) => CombineFilters(ref _uiFilter, filter);

    ITutorialStep ITutorialStep.OnClick(Action<PointerEvent> clicked) => Change(() => _clicked += clicked);

    /// <summary>Returns whether a usable object receives a pointer event. The event can also end the step.</summary>
    bool FilterUIPredicate(Event what, PointerEvent e)
    {
        if (what == Event.UIPointerClick)
            _clicked?.Invoke(e);
        return Apply(_uiFilter?.Invoke(what, e) ?? Result.Allow);
    }

    /// <summary>Adds a filter for events. All filters decide, and their flags add up: one filter is enough to allow an event or to end the step.</summary>
    TutorialStep CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        slot = slot is not { } first ? added : (what, about) => first(what, about) | added(what, about);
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
