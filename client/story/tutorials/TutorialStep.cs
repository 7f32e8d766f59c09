using System.Runtime.ExceptionServices;
using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

/// <summary>One thing that a tutorial wants from the player. Whatever it doesn't allow is locked meanwhile.</summary>
/// <remarks>It counts from the moment it is made. When it ends, all that it showed goes.</remarks>
public sealed class TutorialStep : Awaitable, ITutorialStep
{
    /// <summary>Seconds in which a click still belongs to the step before.</summary>
    const float SecondClick = .2f;

    bool _worldAllowed;

    /// <summary>Somebody says something.</summary>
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

    /// <summary>What a filter answers: the first bit lets something happen, the second ends the step.</summary>
    [Flags]
    public enum Result
    {
        Deny = 0,
        Allow = 1,
        DenyAndFinish = 2,
        AllowAndFinish = 3,
    }

    /// <summary>What a filter is asked about. Those of the screen have the numbers of <see cref="PointerKind"/>.</summary>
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

    /// <summary>For statistics.</summary>
    public string trackLabel { get; private set; } = "";

    /// <summary>Dragging the world doesn't move it.</summary>
    public bool dragLocked { get; private set; } = true;

    /// <summary>Dragging along a list takes something out of it.</summary>
    public bool listScrollLocked { get; private set; } = true;

    /// <summary>It has ended as it should.</summary>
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
        Overlay.Light(allowed);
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
            Overlay.OpenVeil();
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

    ITutorialStep ITutorialStep.Light(SceneObject? target)
    {
        if (!_completed && target.Alive() is { } thing)
            Overlay.Light(thing);
        return this;
    }

    ITutorialStep ITutorialStep.AddArrow(SceneObject? target, Pivot? pivot, bool animate)
    {
        if (!_completed && target.Alive() is { } thing)
        {
            Overlay.CreateArrow(thing, pivot, animate);
            Overlay.Light(thing);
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
            Overlay.Light(target);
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
            // Whoever clicks the words only goes on. What lies behind them isn't meant.
            var pass = allow && !Overlay.IsTextAt(e.PressPosition) ? Result.Allow : Result.Deny;
            // Whoever clicks just as somebody begins to speak doesn't want to miss what is said.
            bool isEarly = App.Clock.Now - e.PressTime < begun + (_hasWords ? ClickDelay.SecondClickTime : SecondClick);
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

    /// <summary>Only the first call does something.</summary>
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

    /// <summary>Whoever awaits it gets the exception.</summary>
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

    /// <summary>Whether something in the world may be tapped.</summary>
    public bool CheckWorldEvents(Event what, IDefaultTapHandler target) => ToBool(_tapFilter?.Invoke(what, target));

    /// <summary>Whether a tool may meet something in the world.</summary>
    public bool CheckWorldRaycast<T>(T target) where T : class => ToBool(_raycastFilter?.Invoke(target));

    /// <summary>Whether something may happen to an allowed object.</summary>
    bool FilterUIPredicate(Event what, PointerEvent e) => _uiFilter == null || ToBool(_uiFilter(what, e));

    /// <summary>What ends the step still reaches its target: it ends only in the next frame.</summary>
    bool ToBool(Result? answer)
    {
        if (answer is Result.DenyAndFinish or Result.AllowAndFinish)
            FinishNextFrame().Forget();
        return answer is Result.Allow or Result.AllowAndFinish;
    }

    /// <summary>Either may let it through, and either may end the step.</summary>
    static void CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        var first = slot;
        slot = first == null ? added : (what, about) => first(what, about) | added(what, about);
    }

    /// <summary>The answer that goes further counts.</summary>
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
        // A restart takes away what conditions ask about, before it ends the tutorial.
        bool Holds() => _completed || !run.IsOver && condition();
        try
        {
            if (!Holds())
                await Wait.Until(Holds);
            Finish();
        }
        catch (Exception failure)
        {
            // Else it would never end.
            if (!_completed)
                Abort(failure);
        }
    }
}
