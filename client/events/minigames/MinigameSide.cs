using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The area beside the pages of the <see cref="MinigamesMainScreen"/>: tabs, remaining time, help button, host and lives.</summary>
public sealed class MinigameSide : UIComponent
{
    public const float Width = 268;

    /// <summary>The positions from top to bottom. This isn't a column, because no part may move when another is hidden.</summary>
    const float TabsHeight = 240, TimerTop = TabsHeight + 26, TimerHeight = 62, TipsTop = TimerTop + TimerHeight + 22;

    public MinigameSide(TabBar tabs, TabRatingView rankChange, UIComponent timer, RoundButton tips) => this.Add(
        tabs.Sized(Width, TabsHeight).In(Anchor.TopLeft),
        rankChange.On(Anchor.TopRight, 52, 8),
        timer.Sized(Width - 14, TimerHeight).In(Anchor.TopLeft, new(0, TimerTop, 0, 0)),
        // The host's picture has empty edges, so it can be wider than this area.
        Host.Sized(312, 312).In(Anchor.BottomLeft, new(-28, 0, 0, 52)),
        tips.In(Anchor.TopRight, new(0, TipsTop, 16, 0)),
        Lives.In(Anchor.Fill));

    /// <summary>The host of the event. Hidden during tutorials, because these can show the same character.</summary>
    public Image Host { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>A panel with the player's lives. To hide them, hide this panel: the lives themselves appear again whenever they are updated.</summary>
    public Panel Lives { get; } = new() { Children = [new EventCurrencyRenderer().In(Anchor.BottomLeft)] };

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowHost()));
        ShowHost();
    }

    void ShowHost() => Host.Object.Active = !TutorialSystem.active;
}
