using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Covers the screen during a tutorial. Blocks everything that the current step doesn't allow, and shows its texts.</summary>
/// <remarks>
/// TutorialBehaviour.Marks.cs contains the arrows, hands and pulsations that point at something, and TutorialBehaviour.Characters.cs the characters that
/// tutorials add to the world.
/// </remarks>
public sealed partial class TutorialBehaviour : UIComponent, IUpdate, IDebugWidget
{
    static readonly Lkey SkipText = "Skip";

    /// <summary>An invisible area in front of all screens that keeps pointers from reaching them.</summary>
    readonly TouchArea _locker = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly TutorialVeil _veil = new();
    readonly TutorialGate _gate;
    readonly SkipButtonPlacement _skipPlacement;
    TutorialTextSkin? _shownText;

    /// <summary>Whether the player is pressing something that the step allows. Set by <see cref="SetUserAction"/>.</summary>
    bool _hasUserAction;

    TutorialBehaviour()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Tutorial;
        With = [canvas];
        _gate = new(_locker.Object, pressed: () => SetUserAction(true));
        _skipPlacement = new(SkipButton, Rect);
        Children = [_locker, _veil, _marks, .. TextSkins, SkipButton];
        _locker.Object.Active = false;
        SkipButton.Object.Active = false;
        SkipButton.Clicked = () =>
        {
            // The button disappears, and the next click of a double click would hit what is behind it.
            LateClicks.Catch(SkipButton);
            TutorialSystem.Skip();
        };
    }

    public static TutorialBehaviour Instance => field.Alive() ?? (field = App.Scenes.Create("Tutorial").Add(new TutorialBehaviour()));

    /// <summary>Whether the text disappears while the player is pressing something that the step allows.</summary>
    public bool HideTextOnAction { get; set; }

    /// <summary>The skins that show the texts of tutorials, one for each <see cref="TutorialTextType"/>.</summary>
    public IReadOnlyList<TutorialTextSkin> TextSkins { get; } =
        [new AnchoredPositionTextSkin(), new FixedPositionTextSkin { type = TutorialTextType.QuestScenario }];

    public BlockButton SkipButton { get; } =
        new BlockButton(Tone.Milk, radius: 22) { Glyph = "speedUp", FontSize = 30 }.Sized(240, 72).Localized(SkipText);

    public IReadOnlyList<SceneObject> Targets => _veil.Targets;

    /// <summary>Whether the player can skip the tutorial. True unless a tutorial changes it.</summary>
    public bool CanSkip { get; set; } = true;

    public bool WaitsForAnyTap => _gate.FinishesOnAnyTap;

    /// <summary>Removes everything that a step has shown, and forgets what the step allowed.</summary>
    /// <param name="tutorialActive">Whether the tutorial continues. Otherwise, its characters disappear, too, and the player can use everything again.</param>
    public void Clear(bool tutorialActive)
    {
        HideTextOnAction = false;
        _hasUserAction = false;
        ClearMarks();
        _gate.Clear(keepsPinned: tutorialActive);
        _veil.EndStep();
        Utils.Take(ref _shownText)?.Close();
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

    /// <summary>Sets whether the player is pressing something. Hands are hidden during that time, and the text, too, if the step wants that.</summary>
    public void SetUserAction(bool active)
    {
        _hasUserAction = active;
        foreach (var hand in _activeHands)
            hand.SetUserAction(active);
        if (HideTextOnAction)
            _shownText?.SetActive(!active);
    }

    /// <summary>Prepares the text and the arrows for a step that ends at any click.</summary>
    public void FinishOnAnyTap()
    {
        _gate.FinishesOnAnyTap = true;
        _shownText?.SetAnyTapActive(true);
        _activeArrows.ForEach(arrow => arrow.SetAnyTapActive(true));
        ClearPulsations();
    }

    /// <inheritdoc cref="ITutorialStep.ShowText"/>
    public void ShowText(LString text, CharacterData? character = null, Pivot? pivot = null, TutorialTextType type = TutorialTextType.Default, float wpart = 1)
    {
        if (GetTextSkin(type) is not { } skin)
        {
            Log.Error($"No text skin for type {type}");
            skin = GetTextSkin(TutorialTextType.Default)!;
        }
        _shownText = skin;
        // The veil then darkens the screen even if the step has no targets. Texts of other types don't.
        _veil.HasText |= type == TutorialTextType.Default;
        skin.ShowText(text, character, pivot, wpart);
        skin.SetAnyTapActive(WaitsForAnyTap);
    }

    /// <summary>Keeps this character on the screen until the next step, in which they speak, even if the camera moves first.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        foreach (var skin in TextSkins)
            skin.KeepSpeaker(speaker);
    }

    public bool HasText => _shownText != null;

    /// <summary>Returns whether a text covers a point of the screen, in pixels.</summary>
    public bool IsTextAt(Vector2 point) => _shownText?.IsAt(point) == true;

    public TutorialTextSkin? GetTextSkin(TutorialTextType type) => TextSkins.FirstOrDefault(skin => skin.type == type);

    bool IDebugWidget.DebugEnabled => TutorialSystem.active || !FirstStartTutorial.Completed;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (!FirstStartTutorial.Completed && gui.Button("Skip FirstStartTutorial completely"))
            FirstStartTutorial.Skip();
        if (TutorialSystem.active && gui.Button("Skip active tutorial"))
            TutorialSystem.Skip();
    }

    public void Update()
    {
        // A press can also end outside the pressed object, which then isn't notified.
        if (_hasUserAction && WorldController.Touch == null)
            SetUserAction(false);
        _veil.Counters.IsTextAbove = _shownText is { IsAbove: true };
        bool wasVisible = SkipButton.Object.Active;
        SkipButton.Object.Active = _locker.Object.Active && CanSkip && !DropSystem.Active;
        if (SkipButton.Object.Active)
            _skipPlacement.Update(wasVisible, needed: [.. Targets, .. _activeArrows.Select(arrow => arrow.Object)]);
    }

    protected override void OnDestroy()
    {
        if (App.Pointers.Gate == _gate)
            App.Pointers.Gate = null;
    }
}
