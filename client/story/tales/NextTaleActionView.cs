using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>Announces a new action of the tale for a few seconds, at the lower edge of the screen. A newer action replaces it.</summary>
public sealed class NextTaleActionView : UIComponent, IDataView<TaleActionData>
{
    /// <summary>How long the view fades in or out, how long it stays visible in between, and the total, in seconds.</summary>
    const float Duration = .5f, Delay = 2, TotalTime = Duration + Delay + Duration;

    /// <summary>The two distances of this view from the screen's left edge, in UI units. The larger one leaves space for buttons of the main screen.</summary>
    const float UsualLeft = 56, LeftBesideSignpost = 300;

    /// <summary>How fast the view moves from one of these distances to the other, as a rate per second.</summary>
    const float MoveRate = 12;

    static readonly Lkey Title = "New task";
    static readonly Lkey TimepressingActionTitle = "Something urgent has come up";
    static readonly Lkey LastChanceActionTitle = "Last chance!";

    readonly QuestGiverView _person = new(56) { Rect = { Anchor = Anchor.TopLeft, Position = new(18, -8), IgnoresLayout = true } };

    /// <summary>The action's icon if it isn't a character. It takes the place of the portrait.</summary>
    readonly Image _iconImage = new()
    {
        KeepsAspect = true,
        TakesPointers = false,
        Rect = { Anchor = Anchor.Left, Position = new(10, 4), Size = new(132), IgnoresLayout = true }
    };
    readonly Label _header = Lettering.Plain("", 26, Tone.Honey.Ink);
    readonly Label _descriptionText = Lettering.Plain("", 34).LeftAligned(smallest: 34, spacing: 1).WrappedAt(620);
    readonly CanvasGroup _canvasGroup = new() { TakesPointers = false };
    Tween? _fade;

    public NextTaleActionView()
    {
        Rect.Anchor = Anchor.BottomLeft;
        (Rect.MinWidth, Rect.MinHeight) = (610, 128);
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Honey.Lip }, 32, 8) { Ring = Tone.Honey.Face } }, _canvasGroup,
            new Column { Gap = 4, Align = new(0, .5f), Padding = new(148, 18, 40, 26), FitsWidth = true, FitsHeight = true },
        ];
        Children = [_person, _iconImage, _header, _descriptionText];
        Object.Active = false;
    }

    public static NextTaleActionView Instance => TooltipOverlayCanvas.Instance.GetPart<NextTaleActionView>();

    static float Left => MainScreen.Instance is { Places.Object.IsLive: true } ? LeftBesideSignpost : UsualLeft;

    public void SetData(TaleActionData data)
    {
        _person.Show(data.icon, _iconImage);
        _descriptionText.Localized(data.description);
        _header.Localized(data switch
        {
            LastChanceTaleActionData => LastChanceActionTitle,
            TimepressTaleActionData => TimepressingActionTitle,
            _ => Title,
        });
        Rect.Position = new(Left, 72);
        Object.Active = true;
        _fade?.Kill();
        _fade = this.Animate(0, TotalTime, TotalTime, Show, Ease.Linear).InRealTime().OnEnd(done =>
        {
            // False if another action has replaced this one.
            if (done)
                Object.Active = false;
        });
    }

    /// <param name="time">The time since the view has appeared, in seconds.</param>
    void Show(float time)
    {
        _canvasGroup.Alpha = Math.Clamp(MathF.Min(time, TotalTime - time) / Duration, 0, 1);
        // When a scenario ends and the buttons of the main screen appear, move aside smoothly.
        float distance = Left - Rect.Position.X;
        Rect.Position += new Vector2(distance * MathF.Min(1, MoveRate * App.Clock.RealDelta), 0);
    }
}
