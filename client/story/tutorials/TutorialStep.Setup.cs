using Corvane.Gui;
using Corvane.World;

namespace Corvane.Story;

// What the step shows, and what the player can do until it ends. ITutorialStep describes these methods. TutorialStep.End.cs contains those that end the step.
public sealed partial class TutorialStep : ITutorialStep
{
    bool _worldAllowed;

    static TutorialBehaviour Overlay => TutorialBehaviour.Instance;

    ITutorialStep ITutorialStep.Highlight(SceneObject? target) => Change(target, thing => Overlay.Highlight(thing));

    ITutorialStep ITutorialStep.AddArrow(SceneObject? target, Pivot? pivot, bool animate) => Change(target, thing =>
    {
        Overlay.CreateArrow(thing, pivot, animate);
        Overlay.Highlight(thing);
    });

    ITutorialStep ITutorialStep.AddPulsation(SceneObject? target) => Change(target, thing => Overlay.CreatePulsation(thing));

    ITutorialStep ITutorialStep.AddHand(IEnumerable<SceneObject> targets, Sprite? icon, bool hideOnAction) => Change(() =>
    {
        var over = targets.ToArray();
        Overlay.CreateHand(over, hideOnAction).SetIcon(icon);
        foreach (var target in over)
            Overlay.Highlight(target);
    });

    ITutorialStep ITutorialStep.AddHand(IEnumerable<Vector3> positions, bool sceneSpace, Sprite? icon, bool hideOnAction) =>
        Change(() => Overlay.CreateHand(positions, sceneSpace, hideOnAction).SetIcon(icon));

    ITutorialStep ITutorialStep.ShowText(LString? text, CharacterData? character, Pivot? pivot, TutorialTextType type, float wpart) =>
        text == null ? this : Change(() => Overlay.ShowText(text, character, pivot, type, wpart));

    ITutorialStep ITutorialStep.HideTextOnAction() => Change(() => Overlay.HideTextOnAction = true);

    ITutorialStep ITutorialStep.AllowUIObject(SceneObject? target, bool addArrow, Pivot? pivot, bool animate) => Change(target, allowed =>
    {
        if (addArrow)
            Overlay.CreateArrow(allowed, pivot, animate);
        Overlay.CreateFilter(allowed).predicate = FilterUIPredicate;
        Overlay.Highlight(allowed);
    });

    ITutorialStep ITutorialStep.KeepInReach(UIScreen? screen)
    {
        if (_completed || screen == null)
            return this;
        // AddHandler returns the action that removes the handler again.
        _completeCallbacks += EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(_ => Uncover());
        Uncover();
        return this;

        void Uncover()
        {
            if (!_completed && ScreenController.Instance.IsCovered(screen))
                ScreenController.Instance.Uncover(screen).Forget();
        }
    }

    ITutorialStep ITutorialStep.UnlockScreen() => Change(() => Overlay.LockScreen(false));

    ITutorialStep ITutorialStep.UnlockDrag() => Change(() =>
    {
        AllowWorld();
        dragLocked = false;
        Overlay.StopDarkening();
    });

    ITutorialStep ITutorialStep.UnlockListScroll() => Change(() => listScrollLocked = false);

    ITutorialStep ITutorialStep.FilterUIEvents(Filter<Event, PointerEvent> filter) => CombineFilters(ref _uiFilter, filter);

    ITutorialStep ITutorialStep.FilterWorldEvents(Filter<Event, IDefaultTapHandler> filter)
    {
        AllowWorld();
        return CombineFilters(ref _tapFilter, filter);
    }

    // Unlike the generic overload, this doesn't let clicks reach the world. UnlockDrag and FilterWorldEvents do.
    ITutorialStep ITutorialStep.AllowWorldRaycast(Filter<object> filter) => CombineFilters(ref _raycastFilter, filter);

    ITutorialStep ITutorialStep.AllowWorldRaycast<T>(Filter<T>? filter)
    {
        AllowWorld();
        return CombineFilters(ref _raycastFilter, about => about is T fitting ? filter?.Invoke(fitting) ?? Result.Allow : Result.Deny);
    }

    /// <summary>Changes the step or what the tutorial shows, unless the step has already ended.</summary>
    TutorialStep Change(Action change)
    {
        if (!_completed)
            change();
        return this;
    }

    /// <summary>Shows or allows an object, unless the step has already ended or the object doesn't exist.</summary>
    TutorialStep Change(SceneObject? target, Action<SceneObject> change) => target.Alive() is { } thing ? Change(() => change(thing)) : this;

    /// <summary>Lets clicks reach the world, where the step's filters decide about them. Does nothing after the end of the step.</summary>
    void AllowWorld()
    {
        if (_worldAllowed || _completed || WorldController.Instance is not { } world)
            return;
        _worldAllowed = true;
        Overlay.CreateFilter(world).predicate = FilterUIPredicate;
    }

    // If there are several filters, all of them are asked. They combine in two ways, which matters if one answers Allow and another one DenyAndFinish.

    /// <summary>Adds a filter for events. An event is allowed if one of the filters allows it, and the step ends if one of them ends it.</summary>
    TutorialStep CombineFilters<T1, T2>(ref Filter<T1, T2>? slot, Filter<T1, T2> added)
    {
        var first = slot;
        slot = first == null ? added : (what, about) => first(what, about) | added(what, about);
        return this;
    }

    /// <summary>Adds a filter for tools. The higher <see cref="Result"/> counts, so a tool isn't used if a filter ends the step instead.</summary>
    TutorialStep CombineFilters<T>(ref Filter<T>? slot, Filter<T> added)
    {
        var first = slot;
        slot = first == null ? added : about => (Result)Math.Max((int)first(about), (int)added(about));
        return this;
    }
}
