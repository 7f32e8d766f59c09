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
    float _leaving, _returning;

    protected TutorialTextSkin()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [_group];
    }

    public TutorialTextType type { get; init; }

    /// <summary>Whether the text is at the top of the screen, where the counters are.</summary>
    public virtual bool IsAbove => false;

    /// <summary>The height of the letterbox bar at the bottom, or 0 when there is none.</summary>
    protected static float letterBoxHeight => MainScreen.Instance is { } main && main.InState(MainScreen.StateType.Letterbox) ? Letterbox.BarHeight : 0;

    protected TutorialText Text { get; } = new();

    protected bool IsShown { get; private set; }

    /// <summary>Whether the text is hidden because the player is pressing something.</summary>
    protected bool IsHiddenByPress { get; private set; }

    protected bool IsSeen => _group.Alpha > 0;

    protected bool IsLeaving { get; private set; } = true;

    protected CharacterData? Speaker { get; private set; }

    /// <param name="pivot">The side of the screen where the character should be. Another side is used if the character would hide something there.</param>
    /// <param name="wpart">The width of the text, relative to the usual width.</param>
    public virtual void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        IsShown = true;
        IsHiddenByPress = false;
        Speaker = character;
        (_leaving, _returning) = (0, 0);
        Text.SetVisible(true);
    }

    /// <summary>Called at the end of a step. The text stays for a moment, in case the next step has one, too.</summary>
    public void Close() => (IsShown, _leaving, _returning) = (false, Patience, 0);

    /// <summary>Called before the camera moves. If the next text has the same speaker, only the text disappears, and the speaker stays visible.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        if (_leaving <= 0 || speaker != Speaker)
            return;
        _leaving = LongestCameraMove;
        Text.SetVisible(false);
    }

    /// <summary>Returns whether a visible text is at a point of the screen, in pixels.</summary>
    public bool IsAt(Vector2 point) => IsShown && !IsHiddenByPress && Text.IsAt(point);

    public void SetAnyTapActive(bool active) => Text.SetAnyTapActive(active);

    /// <summary>Hides the text while the player is pressing something (false), and shows it again afterwards (true).</summary>
    public void SetActive(bool active)
    {
        (IsHiddenByPress, _returning) = (!active, active ? ReturnDelay : 0);
        if (!active)
            FadeTo(0);
    }

    public virtual void LateUpdate()
    {
        if (_leaving > 0 && (_leaving -= App.Clock.RealDelta) <= 0)
            FadeTo(0);
        if (_returning > 0 && (_returning -= App.Clock.RealDelta) <= 0)
            FadeTo(1);
    }

    protected void Appear()
    {
        FadeTo(1);
        Text.Appear();
    }

    void FadeTo(float alpha)
    {
        IsLeaving = alpha == 0;
        _group.FadeTo(alpha, .12f).InRealTime();
    }
}
