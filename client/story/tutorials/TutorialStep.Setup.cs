using Corvane.Gui;

namespace Corvane.Story;

// What the step shows, and which parts of the screen the player can use until it ends. ITutorialStep describes these methods.
public sealed partial class TutorialStep : ITutorialStep
{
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

    ITutorialStep ITutorialStep.AllowUIObject(SceneObject? target, bool addArrow, Pivot? pivot, bool animate) => Change(target, thing =>
    {
        if (addArrow)
            Overlay.CreateArrow(thing, pivot, animate);
        Overlay.CreateFilter(thing).predicate = FilterUIPredicate;
        Overlay.Highlight(thing);
    });

    ITutorialStep ITutorialStep.KeepInReach(UIScreen? screen) => screen == null ? this : Change(() =>
    {
        // AddHandler returns the action that removes the handler again.
        _completeCallbacks += EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(_ => Uncover(screen));
        Uncover(screen);
    });

    ITutorialStep ITutorialStep.UnlockScreen() => Change(() => Overlay.LockScreen(false));

    ITutorialStep ITutorialStep.UnlockDrag() => Change(() =>
    {
        AllowWorld();
        dragLocked = false;
    });

    ITutorialStep ITutorialStep.UnlockListScroll() => Change(() => listScrollLocked = false);

    /// <summary>Changes the step or what the tutorial shows, unless the step has already ended.</summary>
    TutorialStep Change(Action change)
    {
        if (!_completed)
            change();
        return this;
    }

    /// <summary>Shows or allows an object, unless the step has already ended or the object doesn't exist.</summary>
    TutorialStep Change(SceneObject? target, Action<SceneObject> change) => target.Alive() is { } thing ? Change(() => change(thing)) : this;

    /// <summary>Closes everything that covers a screen.</summary>
    void Uncover(UIScreen screen)
    {
        if (!_completed && ScreenController.Instance.IsCovered(screen))
            ScreenController.Instance.Uncover(screen).Forget();
    }
}
