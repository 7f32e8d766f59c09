namespace Corvane.Gui.Events;

/// <summary>The page of the <see cref="MinigamesMainScreen"/> with the way to the next award and the button for the next game.</summary>
public sealed class MinigamePlayPage : UIComponent
{
    readonly EventStreakRenderer _streak = new();

    public MinigamePlayPage() => this.Add(
        Icons.Image("ship1", 196).On(Anchor.BottomLeft, 134, 106),
        Icons.Image("starfishIsland", 230).On(Anchor.BottomRight, 156, 128),
        _streak.In(Anchor.TopLeft, new(28, 24, 0, 0)),
        new EventX2Renderer().On(Anchor.Bottom, 287, 108),
        PlayButton.On(Anchor.Bottom, y: 95),
        Score.In(Anchor.TopLeft));

    public EventPersonalScoreProgressRenderer Score { get; } = new();
    public EventMiniGameLevelButtonRenderer PlayButton { get; } = new();

    public async Task AnimateNextLevel()
    {
        // Lets the window open first. If the player has just seen new awards, it is already open.
        await Wait.RealSeconds(.3f);
        PlayButton.PlayAnimation();
        _streak.PlayAnimation();
    }
}
