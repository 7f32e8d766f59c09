using System.Runtime.ExceptionServices;
using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

/// <summary>One step of a tutorial. Until it ends, the player can do only what it allows.</summary>
/// <remarks>The step starts when it is created. At its end, everything that it has shown disappears.</remarks>
public sealed class TutorialStep : Awaitable, ITutorialStep
{
    /// <summary>Whether the player can click in the world. The step's filters then decide about each click.</summary>
    bool _worldAllowed;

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

    ITutorialStep ITutorialStep.AllowUIObject(SceneObject? target, bool addArrow, Pivot? pivot, bool animate) => Show(target, (overlay, allowed) =>
    {
        if (addArrow)
            overlay.CreateArrow(allowed, pivot, animate);
        overlay.CreateFilter(allowed).predicate = FilterUIPredicate;
        overlay.Highlight(allowed);
    });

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

    ITutorialStep ITutorialStep.UnlockScreen() => Show(overlay => overlay.LockScreen(false));

    ITutorialStep ITutorialStep.UnlockDrag()
    {
        AllowWorld();
        dragLocked = false;
        return Show(overlay => overlay.StopDarkening());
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

    ITutorialStep ITutorialStep.Highlight(SceneObject? target) => Show(target, (overlay, thing) => overlay.Highlight(thing));

    ITutorialStep ITutorialStep.AddArrow(SceneObject? target, Pivot? pivot, bool animate) => Show(target, (overlay, thing) =>
    {
        overlay.CreateArrow(thing, pivot, animate);
        overlay.Highlight(thing);
    });

    ITutorialStep ITutorialStep.AddPulsation(SceneObject? target) => Show(overlay => overlay.CreatePulsation(target));

    ITutorialStep ITutorialStep.AddHand(IEnumerable<SceneObject> targets, Sprite? icon, bool hideOnAction) => Show(overlay =>
    {
        var over = targets.ToArray();
        overlay.CreateHand(over, hideOnAction).SetIcon(icon);
        foreach (var target in over)
            overlay.Highlight(target);
    });

    ITutorialStep ITutorialStep.AddHand(IEnumerable<Vector3> positions, bool sceneSpace, Sprite? icon, bool hideOnAction) =>
        Show(overlay => overlay.CreateHand(positions, sceneSpace, hideOnAction).SetIcon(icon));

    ITutorialStep ITutorialStep.ShowText(LString? text, CharacterData? character, Pivot? pivot, TutorialTextType type, float wpart)
    {
        if (text == null)
            return this;
        _hasWords = true;
        return Show(overlay => overlay.ShowText(text, character, pivot, type, wpart));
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
            if (what != Event.UIPointerClick)
                return pass;
            // Ignore a click whose press began just after the start of the step, or before. It was meant for something else, and the text is still unread.
            double pressed = App.Clock.Now - e.PressTime;
            if (pressed >= begun + (_hasWords ? ClickTimes.Second : ClickTimes.Notice))
                return pass | Result.DenyAndFinish;
            App.Pointers.Ignore(e.Pressed, "the tutorial's step has only just begun");
            return Result.Deny;
        });
        if (allow)
            CombineFilters(ref _tapFilter, (what, _) => what == Event.WorldObjectLongTap ? Result.Deny : Result.Allow);
        return Show(overlay => overlay.FinishOnAnyTap());
    }

    ITutorialStep ITutorialStep.HideTextOnAction() => Show(overlay => overlay.HideTextOnAction = true);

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

    /// <summary>Changes what the tutorial shows or allows, unless the step has already ended.</summary>
    TutorialStep Show(Action<TutorialBehaviour> change)
    {
        if (!_completed)
            change(Overlay);
        return this;
    }

    /// <summary>Shows something at an object, unless the step has already ended or the object doesn't exist.</summary>
    TutorialStep Show(SceneObject? target, Action<TutorialBehaviour, SceneObject> change) =>
        target.Alive() is { } thing ? Show(overlay => change(overlay, thing)) : this;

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
