using Corvane.World;

namespace Corvane.Story;

/// <summary>Covers the screen during a tutorial. Blocks everything that the current step doesn't allow, and shows the player what to do.</summary>
/// <remarks>
/// This part decides what the player can use. The others contain what the player sees: texts, marks such as arrows and hands, characters in the world, and
/// the button that skips the tutorial.
/// </remarks>
public sealed partial class TutorialBehaviour : UIComponent, IUpdate
{
    /// <summary>An invisible area in front of all screens that keeps pointers from reaching them, except where the gate lets them through.</summary>
    readonly TouchArea _locker = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly TutorialGate _gate;
    readonly TutorialVeil _veil = new();

    /// <summary>Whether the player is pressing something that the step allows.</summary>
    bool _hasUserAction;

    TutorialBehaviour()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Tutorial;
        With = [canvas];
        _gate = new(_locker.Object, pressed: () => SetUserAction(true));
        _skipPlacement = new(SkipButton, Rect);
        Children = [_locker, _veil, _marks, .. TextSkins, SkipButton];
        _locker.Object.Active = SkipButton.Object.Active = false;
    }

    public static TutorialBehaviour Instance => field.Alive() ?? (field = App.Scenes.Create("Tutorial").Add(new TutorialBehaviour()));

    public IReadOnlyList<SceneObject> Targets => _veil.Targets;

    public bool WaitsForAnyTap => _gate.FinishesOnAnyTap;

    /// <summary>Removes everything that a step has shown, and forgets what the step allowed.</summary>
    /// <param name="tutorialActive">Whether the tutorial continues. Otherwise, its characters disappear, too, and the player can use everything again.</param>
    public void Clear(bool tutorialActive)
    {
        _hasUserAction = false;
        ClearMarks();
        ClearText();
        _gate.Clear(keepsPinned: tutorialActive);
        _veil.EndStep();
        if (!tutorialActive)
        {
            CanSkip = true;
            DestroyCharacters();
        }
        LockScreen(tutorialActive);
    }

    /// <summary>Blocks everything that the current step doesn't allow, or stops blocking it.</summary>
    public void LockScreen(bool locked)
    {
        _locker.Object.Active = locked;
        _veil.IsUnlocked = !locked;
        App.Pointers.Gate = locked ? _gate : null;
    }

    /// <summary>Lets the player use an object and everything in it.</summary>
    /// <param name="pinned">Whether the player can use the object until the end of the tutorial, instead of only until the end of the current step.</param>
    public GraphicsEventInterceptor CreateFilter(SceneObject target, bool pinned = false) => _gate.Add(target, pinned);

    public GraphicsEventInterceptor? GetFilter(SceneObject target) => _gate.Get(target);

    public void Highlight(SceneObject target)
    {
        // Whole screens aren't highlighted.
        if (target.Get<Gui.UIScreen>() == null)
            _veil.Add(target);
    }

    /// <summary>Stops darkening the screen until the end of the step.</summary>
    public void StopDarkening() => _veil.AllowsCamera = true;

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

    public void Update()
    {
        // A press can also end outside the pressed object, which then isn't notified.
        if (_hasUserAction && WorldController.Touch == null)
            SetUserAction(false);
        _veil.Counters.IsTextAbove = _shownText is { IsAbove: true };
        UpdateSkipButton();
    }

    protected override void OnDestroy()
    {
        if (App.Pointers.Gate == _gate)
            App.Pointers.Gate = null;
    }
}
