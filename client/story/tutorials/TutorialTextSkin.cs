using Corvane.Gui.Shell;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>The base class for skins, which determine how a tutorial shows a text. There is one skin for each <see cref="TutorialTextType"/>.</summary>
/// <remarks>Text and speaker stay for a moment after a step, so that they don't flicker if the next step has a text, too.</remarks>
public abstract class TutorialTextSkin : UIComponent, ILateUpdate
{
    /// <summary>How long text and speaker stay after a step, and how long the speaker stays if the camera moves before the next text, in seconds.</summary>
    const float Patience = .15f, LongestCameraMove = 1.5f;

    /// <summary>How long a text stays hidden after a press, in seconds. The press usually ends the step by then, so that the text doesn't reappear.</summary>
    const float ReturnDelay = .4f;

    readonly CanvasGroup _group = new() { Alpha = 0, TakesPointers = false };
    Phase _phase;

    /// <summary>The time until the text returns or is gone, in seconds. Only used in <see cref="Phase.Returning"/> and <see cref="Phase.Staying"/>.</summary>
    float _timeLeft;

    protected TutorialTextSkin()
    {
        this.In(Anchor.Fill);
        With = [_group];
    }

    /// <summary>A text is shown during a step. A press hides it, and it returns afterwards. After the step, it stays for a moment, and is then gone.</summary>
    enum Phase { Gone, Shown, HiddenByPress, Returning, Staying }

    public TutorialTextType type { get; init; }

    /// <summary>Whether the text is at the top of the screen, where the counters are.</summary>
    public virtual bool IsAbove => false;

    /// <summary>The height of the letterbox bar at the bottom, or 0 when there is none.</summary>
    protected static float letterBoxHeight => MainScreen.Instance is { } main && main.InState(MainScreen.StateType.Letterbox) ? Letterbox.BarHeight : 0;

    protected TutorialText Text { get; } = new();

    protected CharacterData? Speaker { get; private set; }

    /// <summary>Whether the current step has a text. Also true while a press hides it.</summary>
    protected bool HasText => _phase is Phase.Shown or Phase.HiddenByPress or Phase.Returning;

    protected bool IsHiddenByPress => _phase == Phase.HiddenByPress;

    protected bool IsVisible => _group.Alpha > 0;

    /// <summary>Whether everything is fading out or invisible. A new text then appears only with <see cref="Appear"/>.</summary>
    protected bool IsLeaving { get; private set; } = true;

    /// <summary>Begins a step with a text. Derived classes then fill and place <see cref="Text"/>, and call <see cref="Appear"/>.</summary>
    /// <param name="pivot">The preferred side of the screen for the character. Skins with fixed positions ignore it.</param>
    /// <param name="wpart">The width of the text, relative to the usual width.</param>
    public virtual void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        _phase = Phase.Shown;
        Speaker = character;
        Text.SetVisible(true);
    }

    /// <summary>Called at the end of a step with a text.</summary>
    public void Close() => Begin(Phase.Staying, Patience);

    /// <summary>Called before the camera moves to the next speaker. If the same character speaks again, only the text disappears.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        if (_phase != Phase.Staying || speaker != Speaker)
            return;
        Begin(Phase.Staying, LongestCameraMove);
        Text.SetVisible(false);
    }

    /// <summary>Returns whether a visible text is at a point of the screen, in pixels.</summary>
    public bool IsAt(Vector2 point) => _phase == Phase.Shown && Text.IsAt(point);

    public void SetAnyTapActive(bool active) => Text.SetAnyTapActive(active);

    /// <summary>Hides the text while the player is pressing something (false), and shows it again afterwards (true). Not called after the step.</summary>
    public void SetActive(bool active)
    {
        if (active)
            Begin(Phase.Returning, ReturnDelay);
        else
            FadeTo(Phase.HiddenByPress);
    }

    public virtual void LateUpdate()
    {
        if (_phase is not (Phase.Staying or Phase.Returning))
            return;
        _timeLeft -= App.Clock.RealDelta;
        if (_timeLeft <= 0)
            FadeTo(_phase == Phase.Returning ? Phase.Shown : Phase.Gone);
    }

    protected void Appear()
    {
        FadeTo(Phase.Shown);
        Text.Appear();
    }

    /// <summary>Begins a phase that ends automatically after some seconds.</summary>
    void Begin(Phase phase, float seconds)
    {
        _phase = phase;
        _timeLeft = seconds;
    }

    /// <summary>Begins a phase without a time limit, and fades everything in or out for it.</summary>
    void FadeTo(Phase phase)
    {
        _phase = phase;
        IsLeaving = phase != Phase.Shown;
        _group.FadeTo(IsLeaving ? 0 : 1, .12f).InRealTime();
    }
}
