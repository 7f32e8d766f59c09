using Corvane.World;

namespace Corvane.Story;

// What the player can use during the current step, and how the texts, arrows and hands of the other parts react to the player's presses.
public sealed partial class TutorialBehaviour
{
    /// <summary>An invisible area in front of all screens that keeps pointers from reaching them, except where the gate lets them through.</summary>
    readonly TouchArea _locker = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };

    readonly TutorialFilters _filters = new();
    readonly TutorialGate _gate;

    /// <summary>Whether the player is pressing something that the step allows.</summary>
    bool _hasUserAction;

    /// <summary>Whether the player can use only what the current step allows.</summary>
    public bool IsLocked => _locker.Object.Active;

    public bool WaitsForAnyTap => _gate.FinishesOnAnyTap;

    /// <summary>Blocks everything that the current step doesn't allow, or stops blocking it.</summary>
    public void LockScreen(bool locked)
    {
        _locker.Object.Active = locked;
        App.Pointers.Gate = locked ? _gate : null;
    }

    /// <summary>Lets the player use an object and everything in it.</summary>
    /// <param name="pinned">Whether the player can use the object until the end of the tutorial, instead of only until the end of the current step.</param>
    public GraphicsEventInterceptor CreateFilter(SceneObject target, bool pinned = false) => _filters.Add(target, pinned);

    public GraphicsEventInterceptor? GetFilter(SceneObject target) => _filters.GetExact(target);

    /// <summary>Lets the current step end at any click, and adapts its text and its arrows to that.</summary>
    public void FinishOnAnyTap()
    {
        _gate.FinishesOnAnyTap = true;
        _shownText?.SetAnyTapActive(true);
        _activeArrows.ForEach(arrow => arrow.SetAnyTapActive(true));
        ClearPulsations();
    }

    /// <summary>Sets whether the player is pressing something that the step allows. Hands are then hidden, and the text, too, if the step wants that.</summary>
    public void SetUserAction(bool active)
    {
        _hasUserAction = active;
        _activeHands.ForEach(hand => hand.SetUserAction(active));
        if (HideTextOnAction)
            _shownText?.SetActive(!active);
    }

    protected override void OnDestroy()
    {
        if (App.Pointers.Gate == _gate)
            App.Pointers.Gate = null;
    }

    /// <summary>Forgets what the step has allowed. If the tutorial continues, the player can then use only pinned objects, and otherwise everything.</summary>
    void ClearInput(bool tutorialActive)
    {
        _hasUserAction = false;
        _gate.FinishesOnAnyTap = false;
        _filters.Clear(tutorialActive);
        LockScreen(tutorialActive);
    }

    /// <summary>Notices the end of a press, even if the pressed object was destroyed in the meantime.</summary>
    void UpdateUserAction()
    {
        if (_hasUserAction && WorldController.Touch == null)
            SetUserAction(false);
    }
}
