using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A popup over the world. It says that the points of finished tasks are enough for the next stage. A click opens the season's screen.</summary>
public sealed class SeasonPassRewardPopup : UIComponent
{
    /// <summary>How long the message about the next stage is visible, in seconds.</summary>
    const int VisibleTime = 2;

    const float Height = 108, Hidden = Height + 20;

    /// <summary>The vertical position of the visible popup. It is just below the counters, because tool panels cover the bottom of the screen.</summary>
    const float Place = -110;

    static readonly Lkey Ready = "The next lantern can be lit";

    Timer? _timer;
    Tween? _motion;

    public SeasonPassRewardPopup()
    {
        Rect.Anchor = Anchor.Top;
        Rect.MinWidth = 420;
        Rect.Size = new(420, Height);
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7) { Ring = Tone.Honey.Face } }, new TouchArea(), new Button { Clicked = OnClick },
            new Row { Gap = 20, Align = new(.5f), Padding = new(34, 0), FitsWidth = true },
        ];
        Children = [Icons.Inline("riverLantern", 120), Lettering.Plain("", 36).Localized(Ready)];
        Object.Active = false;
        Own(() => _timer?.Stop());
    }

    public static SeasonPassRewardPopup Instance => TooltipOverlayCanvas.Instance.GetPart<SeasonPassRewardPopup>();

    public bool IsShowed { get; private set; }

    public void Show()
    {
        if (IsShowed)
            return;
        IsShowed = true;
        Object.Active = true;
        Move(Place, Ease.OutBack);
        Timer.SetTimeout(ref _timer, Hide, Timestamp.Now + Duration.Seconds(VisibleTime));
    }

    public void Hide()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        Move(Hidden, Ease.InQuad).OnEnd(_ => this.Alive()?.Object.Active = IsShowed);
    }

    Tween Move(float to, Ease ease)
    {
        _motion?.Kill();
        float from = Rect.Position.Y == 0 ? Hidden : Rect.Position.Y;
        return _motion = this.Animate(from, to, .3f, y => Rect.Position = new(0, y), ease).InRealTime();
    }

    void OnClick()
    {
        Hide();
        GameSceneSeasonPass.Get()?.ShowSeasonPassScreen().Forget();
    }
}
