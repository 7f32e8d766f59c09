namespace Corvane.Story;

/// <summary>Covers the screen during a tutorial. Blocks everything that the current step doesn't allow, and shows the player what to do.</summary>
/// <remarks>
/// This part creates the overlay, highlights the targets of a step, and clears everything after it. The part Input decides what the player can use. The others
/// contain what the player sees: Texts, Marks (arrows, hands and objects that pulsate), Characters in the world, and the button of Skip.
/// </remarks>
public sealed partial class TutorialBehaviour : UIComponent, IUpdate
{
    readonly TutorialVeil _veil;

    TutorialBehaviour()
    {
        With = [KitCanvas.Create(CanvasOrder.Tutorial)];
        _gate = new(_locker.Object, _filters, pressed: () => SetUserAction(true));
        _skipPlacement = new(SkipButton, Rect);
        _veil = new(this);
        Children = [_locker, _veil, _marks, .. TextSkins, SkipButton];
        SkipButton.Object.Active = false;
    }

    /// <summary>The overlay. A restart of the game destroys it, so it is then created again.</summary>
    public static TutorialBehaviour Instance => field.Alive() ?? (field = App.Scenes.Create("Tutorial").Add(new TutorialBehaviour()));

    /// <summary>The objects that the current step highlights.</summary>
    public IReadOnlyList<SceneObject> Targets => _veil.Targets;

    /// <summary>Highlights an object until the end of the step. Does nothing for whole screens.</summary>
    public void Highlight(SceneObject target)
    {
        if (target.Get<Gui.UIScreen>() == null)
            _veil.Add(target);
    }

    /// <summary>Removes everything that a step has shown, and forgets what the step allowed.</summary>
    /// <param name="tutorialActive">Whether the tutorial continues. Otherwise, its characters disappear, too, and the player can use everything again.</param>
    public void Clear(bool tutorialActive)
    {
        ClearMarks();
        ClearText();
        ClearInput(tutorialActive);
        _veil.EndStep();
        if (!tutorialActive)
        {
            CanSkip = true;
            DestroyCharacters();
        }
    }

    public void Update()
    {
        UpdateUserAction();
        _veil.IsTextAbove = _shownText is { IsAbove: true };
        UpdateSkipButton();
    }
}
