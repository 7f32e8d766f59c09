namespace Corvane.Story;

// Filters pointer events on the objects that the step has made usable. Also combines the filters of all parts, and carries out what they decide.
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
        return CarryOut(_uiFilter?.Invoke(what, e) ?? Result.Allow);
    }

    /// <summary>Adds a filter for events. The bits of all decisions add up: <c>DenyAndFinish</c> and <c>Allow</c> result in <c>AllowAndFinish</c>.</summary>
    TutorialStep CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        slot = slot is not { } first ? added : (what, about) => first(what, about) | added(what, about);
        return this;
    }

    /// <summary>Adds a filter for tools. Unlike for events, only the highest decision counts: <c>DenyAndFinish</c> overrules <c>Allow</c>.</summary>
    TutorialStep CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        slot = slot is not { } first ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
        return this;
    }

    /// <summary>Ends the step if the decision of a filter says so. Returns whether the decision allows the event.</summary>
    bool CarryOut(Result decision)
    {
        if (decision is Result.DenyAndFinish or Result.AllowAndFinish)
            FinishNextFrame().Forget();
        return ToBool(decision);
    }

    static bool ToBool(Result decision) => decision is Result.Allow or Result.AllowAndFinish;

    /// <summary>Ends the step after the event that has caused this, so that the event can still reach its object. Several calls are harmless.</summary>
    async Task FinishNextFrame()
    {
        await Wait.NextFrame;
        Finish();
    }
}
