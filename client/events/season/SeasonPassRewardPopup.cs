using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A popup above all screens. It says that the points of finished tasks are enough for the next stage. A click opens the season's screen.</summary>
public sealed class SeasonPassRewardPopup : SlidingBanner
{
    /// <summary>The minimum time until the popup hides automatically, in seconds.</summary>
    const int VisibleTime = 2;

    static readonly Lkey Ready = "The next lantern can be lit";

    Timer? _timer;

    // The popup is just below the counters, because tool panels cover the bottom of the screen.
    public SeasonPassRewardPopup() : base(Anchor.Top, width: 420, height: 108, x: 0, top: 110)
    {
        Rect.MinWidth = 420;
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7) { Ring = Tone.Honey.Face } }, new TouchArea(), new Button { Clicked = OnClick },
            new Row { Gap = 20, Align = new(.5f), Padding = new(34, 0), FitsWidth = true },
        ];
        Children = [Icons.Inline("riverLantern", 120), Lettering.Plain("", 36).Localized(Ready)];
        Own(() => _timer?.Stop());
    }

    public static SeasonPassRewardPopup Instance => TooltipOverlayCanvas.Instance.GetPart<SeasonPassRewardPopup>();

    public void Show()
    {
        if (Opened)
            return;
        SlideIn();
        Timer.SetTimeout(ref _timer, Hide, Timestamp.Now + Duration.Seconds(VisibleTime));
    }

    void OnClick()
    {
        Hide();
        GameSceneSeasonPass.Get()?.ShowSeasonPassScreen().Forget();
    }
}
