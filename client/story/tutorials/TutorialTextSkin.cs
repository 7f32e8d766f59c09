using Corvane.Gui.Shell;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>One way to show what somebody says. <see cref="TutorialBehaviour.TextSkins"/> lists them.</summary>
public abstract class TutorialTextSkin : UIComponent, ILateUpdate
{
    /// <summary>Seconds that the next step may take to begin, without that they leave.</summary>
    const float Patience = .15f;

    /// <summary>The same, for the camera's way to what they speak about next.</summary>
    const float LongestWay = 1.5f;

    /// <summary>Seconds after which the words come back when the player is no longer busy. Mostly they have done then what was said.</summary>
    const float Return = .4f;

    readonly CanvasGroup _group = new() { Alpha = 0, TakesPointers = false };
    float _leaving, _returning;

    protected TutorialTextSkin()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [_group];
    }

    /// <summary>For which texts.</summary>
    public TutorialTextType type { get; init; }

    /// <summary>It lies where the counters do.</summary>
    public virtual bool IsAbove => false;

    /// <summary>Of the bar at the lower edge of a scene.</summary>
    protected static float letterBoxHeight => MainScreen.Instance is { } main && main.InState(MainScreen.StateType.Letterbox) ? Letterbox.BarHeight : 0;

    protected TutorialText Text { get; } = new();

    /// <summary>A step speaks.</summary>
    protected bool IsShown { get; private set; }

    /// <summary>The player is busy.</summary>
    protected bool IsQuiet { get; private set; }

    /// <summary>Nobody has left yet.</summary>
    protected bool IsSeen => _group.Alpha > 0;

    /// <summary>They have left, or are fading.</summary>
    protected bool IsLeaving { get; private set; } = true;

    /// <summary>Who spoke last.</summary>
    protected CharacterData? Speaker { get; private set; }

    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    /// <param name="pivot">On which side of the screen, if there is room.</param>
    /// <param name="wpart">Share of the usual width.</param>
    public virtual void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        (IsShown, IsQuiet, Speaker) = (true, false, character);
        (_leaving, _returning) = (0, 0);
        Text.SetVisible(true);
    }

    /// <summary>The step has ended. The next one may let the same person go on.</summary>
    public void Close() => (IsShown, _leaving, _returning) = (false, Patience, 0);

    /// <summary>Somebody goes on speaking elsewhere. If they stand here, they come along; only their words are over.</summary>
    public void Expect(CharacterData speaker)
    {
        if (_leaving <= 0 || speaker != Speaker)
            return;
        _leaving = LongestWay;
        Text.SetVisible(false);
    }

    /// <summary>Words are seen at that point of the screen.</summary>
    public bool IsAt(Vector2 point) => IsShown && !IsQuiet && Text.IsAt(point);

    /// <summary>Any click goes on.</summary>
    public void SetAnyTapActive(bool active) => Text.SetAnyTapActive(active);

    /// <summary>False for as long as the player is busy.</summary>
    public void SetActive(bool active)
    {
        (IsQuiet, _returning) = (!active, active ? Return : 0);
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

    /// <summary>The words come out of somebody's mouth.</summary>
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
