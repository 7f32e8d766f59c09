using Corvane.Gui.Shell;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>The base class for skins, which determine how a tutorial shows a text. There is one skin for each <see cref="TutorialTextType"/>.</summary>
public abstract class TutorialTextSkin : UIComponent, ILateUpdate
{
    /// <summary>How long the speaker stays visible after a step, in seconds. If the next step starts in this time, the speaker doesn't disappear.</summary>
    const float Patience = .15f;

    /// <summary>How long the speaker stays visible if the camera moves before the next text, in seconds.</summary>
    const float LongestCameraMove = 1.5f;

    /// <summary>How long the text stays hidden after a press, in seconds. The press usually ends the step by then, so that the text doesn't reappear.</summary>
    const float ReturnDelay = .4f;

    readonly CanvasGroup _group = new() { Alpha = 0, TakesPointers = false };

    /// <summary>The time until everything fades in (if <see cref="HasText"/> is true) or out, in seconds. 0 if no fade is planned.</summary>
    float _fadeDelay;

    protected TutorialTextSkin()
    {
        this.In(Anchor.Fill);
        With = [_group];
    }

    public TutorialTextType type { get; init; }

    /// <summary>Whether the text is at the top of the screen, where the counters are.</summary>
    public virtual bool IsAbove => false;

    /// <summary>The height of the letterbox bar at the bottom, or 0 when there is none.</summary>
    protected static float letterBoxHeight => MainScreen.Instance is { } main && main.InState(MainScreen.StateType.Letterbox) ? Letterbox.BarHeight : 0;

    protected TutorialText Text { get; } = new();

    /// <summary>Whether the current step has a text. Also true while a press hides it.</summary>
    protected bool HasText { get; private set; }

    /// <summary>Whether the text is hidden because the player is pressing something.</summary>
    protected bool IsHiddenByPress { get; private set; }

    protected bool IsVisible => _group.Alpha > 0;

    /// <summary>Whether everything is fading out or invisible.</summary>
    protected bool IsLeaving { get; private set; } = true;

    protected CharacterData? Speaker { get; private set; }

    /// <summary>Prepares a new text. It becomes visible when the derived class calls <see cref="Appear"/>.</summary>
    /// <param name="pivot">The side of the screen where the character should be. Another side is used if the character would hide something there.</param>
    /// <param name="wpart">The width of the text, relative to the usual width.</param>
    public virtual void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        HasText = true;
        IsHiddenByPress = false;
        Speaker = character;
        _fadeDelay = 0;
        Text.SetVisible(true);
    }

    /// <summary>Called at the end of a step. The text stays for a moment, in case the next step has one, too.</summary>
    public void Close()
    {
        HasText = false;
        _fadeDelay = Patience;
    }

    /// <summary>Called before the camera moves. If the next text has the same speaker, only the text disappears, and the speaker stays visible.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        bool isStillVisible = !HasText && _fadeDelay > 0;
        if (!isStillVisible || speaker != Speaker)
            return;
        _fadeDelay = LongestCameraMove;
        Text.SetVisible(false);
    }

    /// <summary>Returns whether a visible text is at a point of the screen, in pixels.</summary>
    public bool IsAt(Vector2 point) => HasText && !IsHiddenByPress && Text.IsAt(point);

    public void SetAnyTapActive(bool active) => Text.SetAnyTapActive(active);

    /// <summary>Hides the text while the player is pressing something (false), and shows it again afterwards (true).</summary>
    public void SetActive(bool active)
    {
        IsHiddenByPress = !active;
        if (active)
            _fadeDelay = ReturnDelay;
        else
            FadeTo(0);
    }

    public virtual void LateUpdate()
    {
        if (_fadeDelay <= 0)
            return;
        _fadeDelay -= App.Clock.RealDelta;
        if (_fadeDelay <= 0)
            FadeTo(HasText ? 1 : 0);
    }

    protected void Appear()
    {
        FadeTo(1);
        Text.Appear();
    }

    void FadeTo(float alpha)
    {
        _fadeDelay = 0;
        IsLeaving = alpha == 0;
        _group.FadeTo(alpha, .12f).InRealTime();
    }
}
