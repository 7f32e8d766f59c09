using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

// What the step shows and allows, and when it ends. ITutorialStep describes the methods.
public sealed partial class TutorialStep : ITutorialStep
{
    /// <summary>Whether the player can click in the world. The step's filters then decide about each click.</summary>
    bool _worldAllowed;

    /// <summary>Whether the step shows a text. A click then ends the step only after a moment, so that nobody skips the text by accident.</summary>
    bool _hasText;

    static TutorialBehaviour Overlay => TutorialBehaviour.Instance;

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

    ITutorialStep ITutorialStep.FilterUIEvents(Filter<Event, PointerEvent> filter) => CombineFilters(ref _uiFilter, filter);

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
        return CombineFilters(ref _tapFilter, filter);
    }

    // Unlike the generic overload, this doesn't make the land usable. UnlockDrag and FilterWorldEvents do.
    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter) => CombineFilters(ref _raycastFilter, filter);

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        return CombineFilters(ref _raycastFilter, about => about is not T fitting ? Result.Deny : filter?.Invoke(fitting) ?? Result.Allow);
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
        _hasText = true;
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
            return what == Event.UIPointerClick ? FinishOnClick(e, begun, pass) : pass;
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

    /// <summary>Ends the step, unless the click began just after the start of the step, or before: it was meant for something else.</summary>
    /// <param name="pass">Whether a click that ends the step also has its usual effect.</param>
    Result FinishOnClick(PointerEvent e, double begun, Result pass)
    {
        double pressedAt = App.Clock.Now - e.PressTime;
        bool isTooEarly = pressedAt < begun + (_hasText ? ClickTimes.Second : ClickTimes.Notice);
        if (!isTooEarly)
            return pass | Result.DenyAndFinish;
        App.Pointers.Ignore(e.Pressed, "the tutorial's step has only just begun");
        return Result.Deny;
    }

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

    /// <summary>Combines two filters for events: an event is allowed if one of them allows it, and the step ends if one of them ends it.</summary>
    TutorialStep CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        var first = slot;
        slot = first == null ? added : (what, about) => first(what, about) | added(what, about);
        return this;
    }

    /// <summary>Combines two filters for tools. The higher <see cref="Result"/> counts: DenyAndFinish overrules Allow, so that the tool isn't used.</summary>
    TutorialStep CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        var first = slot;
        slot = first == null ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
        return this;
    }

    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }

    async Task FinishAfter(float seconds, bool abort)
    {
        await seconds;
        if (!abort)
            Finish();
        else if (!_completed)
            Abort(new AbortTutorialException("Tutorial step timeout"));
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
