using System.Runtime.ExceptionServices;
using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

/// <summary>One step of a tutorial. Until it ends, the player can do only what it allows.</summary>
/// <remarks>The step starts when it is created. At its end, everything that it has shown disappears.</remarks>
public sealed class TutorialStep : Awaitable, ITutorialStep
{
    bool _worldAllowed;

    /// <summary>Whether the step shows a text.</summary>
    bool _hasWords;

    Filter<Event, PointerEvent>? _uiFilter;
    Filter<Event, IDefaultTapHandler>? _tapFilter;
    Filter<object>? _raycastFilter;
    bool _completed;
    Action? _completeCallbacks;
    Exception? _completeException;

    public TutorialStep() => TutorialSystem.ActivateStep(this);

    public delegate Result Filter<in T1, in T2>(T1 what, T2 about);

    public delegate Result Filter<in T>(T about);

    /// <summary>The decision of a filter. The first bit allows the event, the second bit ends the step.</summary>
    [Flags]
    public enum Result
    {
        Deny = 0,
        Allow = 1,
        DenyAndFinish = 2,
        AllowAndFinish = 3,
    }

    /// <summary>The events that filters can allow or block. Pointer events on screens have the same values as in <see cref="PointerKind"/>.</summary>
    [Flags]
    public enum Event
    {
        UIPointerUp = 1,
        UIPointerDown = 2,
        UIPointerClick = 4,
        UIPointerEnter = 8,
        UIPointerExit = 16,
        UIAllPointer = 31,
        UIBeginDrag = 32,
        UIEndDrag = 64,
        UIDrag = 128,
        UIAllDrags = 224,
        WorldObjectRaycast = 256,
        WorldObjectTap = 512,
        WorldObjectLongTap = 1024,
        All = -1,
    }

    /// <summary>The name with which analytics report the end of the step. If it is empty, the step isn't reported.</summary>
    public string trackLabel { get; private set; } = "";

    /// <summary>Whether the player can't move the camera.</summary>
    public bool dragLocked { get; private set; } = true;

    /// <summary>Whether lists don't scroll. Dragging an item takes it out of its list instead.</summary>
    public bool listScrollLocked { get; private set; } = true;

    /// <summary>Whether the step has ended without an exception.</summary>
    public bool success => _completed && _completeException == null;

    public bool tracked => !string.IsNullOrWhiteSpace(trackLabel);

    public override bool IsCompleted => _completed;

    static TutorialBehaviour Overlay => TutorialBehaviour.Instance;

    public static ITutorialStep Start() => new TutorialStep();

    ITutorialStep ITutorialStep.AddFinishCondition(Func<bool> condition)
    {
        FinishWhen(condition).Forget();
        return this;
    }

    ITutorialStep ITutorialStep.AllowUIObject(SceneObject? target, bool addArrow, Pivot? pivot, bool animate)
    {
        if (_completed || target.Alive() is not { } allowed)
            return this;
        if (addArrow)
            Overlay.CreateArrow(allowed, pivot, animate);
        Overlay.CreateFilter(allowed).predicate = FilterUIPredicate;
        Overlay.Highlight(allowed);
        return this;
    }

    ITutorialStep ITutorialStep.KeepInReach(UIScreen? screen)
    {
        if (_completed || screen == null)
            return this;
        _completeCallbacks += EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(_ => Uncover());
        Uncover();
        return this;

        void Uncover()
        {
            if (!_completed && ScreenController.Instance.IsCovered(screen))
                ScreenController.Instance.Uncover(screen).Forget();
        }
    }

    ITutorialStep ITutorialStep.FilterUIEvents(Filter<Event, PointerEvent> filter)
    {
        CombineFilters(ref _uiFilter, filter);
        return this;
    }

    ITutorialStep ITutorialStep.UnlockScreen()
    {
        if (!_completed)
            Overlay.LockScreen(false);
        return this;
    }

    ITutorialStep ITutorialStep.UnlockDrag()
    {
        AllowWorld();
        dragLocked = false;
        if (!_completed)
            Overlay.StopDarkening();
        return this;
    }

    ITutorialStep ITutorialStep.UnlockListScroll()
    {
        listScrollLocked = false;
        return this;
    }

    ITutorialStep ITutorialStep.FilterWorldEvents(Filter<Event, IDefaultTapHandler> filter)
    {
        AllowWorld();
        CombineFilters(ref _tapFilter, filter);
        return this;
    }

    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter)
    {
        CombineFilters(ref _raycastFilter, filter);
        return this;
    }

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        CombineFilters(ref _raycastFilter, about => about is not T fitting ? Result.Deny : filter?.Invoke(fitting) ?? Result.Allow);
        return this;
    }

    ITutorialStep ITutorialStep.Highlight(SceneObject? target)
    {
        if (!_completed && target.Alive() is { } thing)
            Overlay.Highlight(thing);
        return this;
    }

    ITutorialStep ITutorialStep.AddArrow(SceneObject? target, Pivot? pivot, bool animate)
    {
        if (!_completed && target.Alive() is { } thing)
        {
            Overlay.CreateArrow(thing, pivot, animate);
            Overlay.Highlight(thing);
        }
        return this;
    }

    ITutorialStep ITutorialStep.AddPulsation(SceneObject? target)
    {
        if (!_completed)
            Overlay.CreatePulsation(target);
        return this;
    }

    ITutorialStep ITutorialStep.AddHand(IEnumerable<SceneObject> targets, Sprite? icon, bool hideOnAction)
    {
        if (_completed)
            return this;
        var over = targets.ToArray();
        Overlay.CreateHand(over, hideOnAction).SetIcon(icon);
        foreach (var target in over)
            Overlay.Highlight(target);
        return this;
    }

    ITutorialStep ITutorialStep.AddHand(IEnumerable<Vector3> positions, bool sceneSpace, Sprite? icon, bool hideOnAction)
    {
        if (!_completed)
            Overlay.CreateHand(positions, sceneSpace, hideOnAction).SetIcon(icon);
        return this;
    }

    ITutorialStep ITutorialStep.ShowText(LString? text, CharacterData? character, Pivot? pivot, TutorialTextType type, float wpart)
    {
        _hasWords |= text != null;
        if (!_completed && text != null)
            Overlay.ShowText(text, character, pivot, type, wpart);
        return this;
    }

    ITutorialStep ITutorialStep.Timeout(float seconds, bool abort)
    {
        FinishAfter(seconds, abort).Forget();
        return this;
    }

    ITutorialStep ITutorialStep.FinishOnAnyTap(bool allow)
    {
        AllowWorld();
        double begun = App.Clock.Now;
        CombineFilters(ref _uiFilter, (what, e) =>
        {
            // A click on the text only ends the step. It doesn't reach what is behind the text.
            var pass = allow && !Overlay.IsTextAt(e.PressPosition) ? Result.Allow : Result.Deny;
            // Ignore a click just after the start of the step. It was meant for something else, and the player hasn't read the text yet.
            bool isEarly = App.Clock.Now - e.PressTime < begun + (_hasWords ? ClickTimes.Second : ClickTimes.Notice);
            if (what == Event.UIPointerClick && isEarly)
                App.Pointers.Ignore(e.Pressed, "the tutorial's step has only just begun");
            return what != Event.UIPointerClick ? pass : isEarly ? Result.Deny : pass | Result.DenyAndFinish;
        });
        if (allow)
            CombineFilters(ref _tapFilter, (what, _) => what == Event.WorldObjectLongTap ? Result.Deny : Result.Allow);
        if (!_completed)
            Overlay.FinishOnAnyTap();
        return this;
    }

    ITutorialStep ITutorialStep.HideTextOnAction()
    {
        if (!_completed)
            Overlay.HideTextOnAction = true;
        return this;
    }

    ITutorialStep ITutorialStep.Track(string label)
    {
        trackLabel = label;
        return this;
    }

    /// <summary>Ends the step. Does nothing if it has already ended.</summary>
    public void Finish()
    {
        if (_completed)
            return;
        _completed = true;
        TutorialSystem.DeactivateStep(this);
        var callbacks = _completeCallbacks;
        _completeCallbacks = null;
        callbacks?.Invoke();
    }

    /// <summary>Ends the step with an exception, which is thrown in the method that awaits the step.</summary>
    public void Abort(Exception failure)
    {
        _completeException = failure;
        Finish();
    }

    public override void GetResult()
    {
        if (_completeException != null)
            ExceptionDispatchInfo.Throw(_completeException);
    }

    public override void OnCompleted(Action continuation) => _completeCallbacks += continuation;

    public override void Cancel(Action continuation) => _completeCallbacks -= continuation;

    /// <summary>Returns whether the step allows an event on an object in the world, such as a tap.</summary>
    public bool CheckWorldEvents(Event what, IDefaultTapHandler target)
    {
        bool isAllowed = ToBool(_tapFilter?.Invoke(what, target));
        // Other events are checked too often to be logged.
        if (!isAllowed && what == Event.WorldObjectTap)
            App.Pointers.Ignore((target as Component)?.Object, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Returns whether the step allows the use of a tool on an object in the world.</summary>
    public bool CheckWorldRaycast<T>(T target) where T : class => ToBool(_raycastFilter?.Invoke(target));

    /// <summary>Returns whether the step's filters allow a pointer event. True if the step has no filters.</summary>
    bool FilterUIPredicate(Event what, PointerEvent e) => _uiFilter == null || ToBool(_uiFilter(what, e));

    /// <summary>Returns whether a filter allows an event. If the filter also ends the step, it ends in the next frame, after the event was handled.</summary>
    bool ToBool(Result? answer)
    {
        if (answer is Result.DenyAndFinish or Result.AllowAndFinish)
            FinishNextFrame().Forget();
        return answer is Result.Allow or Result.AllowAndFinish;
    }

    /// <summary>Combines two filters: the event is allowed if one of them allows it, and the step ends if one of them ends it.</summary>
    static void CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        var first = slot;
        slot = first == null ? added : (what, about) => first(what, about) | added(what, about);
    }

    /// <summary>Combines two filters. The higher <see cref="Result"/> counts: a filter that ends the step overrules one that only allows the event.</summary>
    static void CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        var first = slot;
        slot = first == null ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
    }

    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }

    async Task FinishNextFrame()
    {
        await Wait.NextFrame;
        Finish();
    }

    async Task FinishAfter(float seconds, bool abort)
    {
        await seconds;
        if (_completed)
            return;
        if (abort)
            Abort(new AbortTutorialException("Tutorial step timeout"));
        else
            Finish();
    }

    async Task FinishWhen(Func<bool> condition)
    {
        var run = GameRun.Current;
        // During a restart of the game, the objects that a condition uses may be gone before the tutorial ends.
        bool Holds() => _completed || !run.IsOver && condition();
        try
        {
            if (!Holds())
                await Wait.Until(Holds);
            Finish();
        }
        catch (Exception failure)
        {
            // After an exception, the condition isn't checked again, so the step might never end.
            if (!_completed)
                Abort(failure);
        }
    }
}
