using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Animates on the start screen how a round raises the tower of today's wins, and gives the player the daily rewards that the tower reaches.</summary>
/// <remarks>The wallet already contains the rewards. Counters leave them out until the player has seen them, or until this object is disposed.</remarks>
sealed class BlastRoundRewards(BlastStartScreen screen, BlastEcoScreen.GameResult round) : IDisposable
{
    /// <summary>The daily rewards, each with the height of the tower that brings it, in crates. The last entry is the final height, without a reward.</summary>
    readonly (FakeStack? Reward, int Height)[] _dailyRewards =
        [.. round.dailyRewards.Select(daily => (new FakeStack(daily.reward).Fly(), daily.completed)), (null, round.completedToday)];

    /// <summary>The reward for unlocking the daily rewards, or null if this round hasn't done that.</summary>
    readonly FakeStack? _unlockReward = round.unlockReward is { } reward ? new FakeStack(reward).Fly() : null;

    bool _isDisposed;

    /// <summary>Whether the player has closed the screen, perhaps during an animation. The rest isn't shown then.</summary>
    bool IsOver => _isDisposed || screen.IsDestroyed;

    public async Task Play()
    {
        if (_unlockReward != null)
        {
            await screen.DailyView.PlayUnlockAnim(_unlockReward);
            await BlastTutorial.StartDaily(screen);
            // The rounds that were won earlier today now count, too, so the whole tower is built.
            await PlayTower(from: 0);
        }
        else if (round.IsWon)
            // The crate of this round is the only one that isn't on the tower yet.
            await PlayTower(from: round.completedToday - 1);
    }

    public void Dispose()
    {
        _isDisposed = true;
        foreach (var (reward, _) in _dailyRewards)
            reward?.Dispose();
        _unlockReward?.Dispose();
    }

    async Task PlayTower(int from)
    {
        foreach (var (reward, to) in _dailyRewards)
        {
            if (IsOver)
                return;
            // A reward can come late, when the tower is already higher.
            await screen.DailyView.PlayBarAnim(reward, Math.Min(from, to), to);
            from = to;
        }
        // If a new day has begun since the end of the round, this shows the new day.
        if (!IsOver)
            screen.DailyView.Setup();
    }
}
