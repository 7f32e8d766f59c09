using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>Announces a new action of the tale for a few seconds.</summary>
public sealed class NextTaleActionView : UIComponent, IDataView<TaleActionData>
{
    /// <summary>The width at which the text continues in a new line, in UI units.</summary>
    const float MaxTextWidth = 620;

    /// <summary>How long the view fades in or out, how long it stays visible in between, and the total, in seconds.</summary>
    const float Duration = .5f, Delay = 2, Whole = Duration + Delay + Duration;

    /// <summary>The two distances of this view from the screen's left edge, in UI units. The larger one leaves space for buttons of the main screen.</summary>
    const float Usual = 56, BesideSignpost = 300;

    static readonly Lkey Title = "New task";
    static readonly Lkey TimepressingActionTitle = "Something urgent has come up";
    static readonly Lkey LastChanceActionTitle = "Last chance!";

    readonly QuestGiverView _person = new(56) { Rect = { Anchor = Anchor.TopLeft, Position = new(18, -8), IgnoresLayout = true } };
    readonly Image _iconImage = new()
    {
        KeepsAspect = true,
        TakesPointers = false,
        Rect = { Anchor = Anchor.Left, Position = new(10, 4), Size = new(132), IgnoresLayout = true }
    };
    readonly Label _header = Lettering.Plain("", 26, Tone.Honey.Ink);
    readonly Label _descriptionText = Lettering.Plain("", 34).Aligned(0).WrappedAt(MaxTextWidth);
    readonly CanvasGroup _canvasGroup = new() { TakesPointers = false };
    Tween? _fade;

    public NextTaleActionView()
    {
        Rect.Anchor = Anchor.BottomLeft;
        (Rect.MinWidth, Rect.MinHeight) = (610, 128);
        _descriptionText.Wraps = true;
        _descriptionText.LineSpacing = 1;
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Honey.Lip }, 32, 8) { Ring = Tone.Honey.Face } }, _canvasGroup,
            new Column { Gap = 4, Align = new(0, .5f), Padding = new(148, 18, 40, 26), FitsWidth = true, FitsHeight = true },
        ];
        Children = [_person, _iconImage, _header, _descriptionText];
        Object.Active = false;
    }

    public static NextTaleActionView Instance => TooltipOverlayCanvas.Instance.GetPart<NextTaleActionView>();

    static float Left => MainScreen.Instance is { Places.Object.IsLive: true } ? BesideSignpost : Usual;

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
        Object.Active = true;
        Rect.Position = new(Left, 72);
        _fade?.Kill();
        _fade = this.Animate(0, Whole, Whole, Show, Ease.Linear).InRealTime().OnEnd(done =>
        {
            if (done)
                Object.Active = false;
        });
    }

    void Show(float time)
    {
        _canvasGroup.Alpha = Math.Clamp(MathF.Min(time, Whole - time) / Duration, 0, 1);
        // When a scenario ends and the buttons of the main screen appear, move aside smoothly.
        Rect.Position += new Vector2((Left - Rect.Position.X) * MathF.Min(1, 12 * App.Clock.RealDelta), 0);
    }
}
