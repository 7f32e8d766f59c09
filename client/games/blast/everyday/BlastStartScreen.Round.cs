using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Plays a round, then opens this screen again and animates the daily rewards that the round has brought.
public sealed partial class BlastStartScreen
{
    /// <summary>The round that the player has just played. Null if the screen was opened without a round, or has closed.</summary>
    LastRound? _previousGameResult;

    /// <summary>Plays a round, then opens this screen again and shows the rewards of the round. Offers energy to a player who has none.</summary>
    /// <remarks>The method is static because the screen is closed during the round.</remarks>
    public static async Task StartGame(BlastLevel level)
    {
        bool canPlay = level.IsWon || Inventory.InstanceReadonly.Enough(level.LevelCost);
        if (!canPlay)
            canPlay = await ScreenController.Screen<BlastEnergyScreen>().Show().WaitForResult<BlastEnergyScreen, bool>();
        var result = canPlay ? await PlayRound(level) : null;
        if (result?.levelReward is { Length: > 0 } reward)
            await ShowAward(reward);
        var screen = await ScreenController.Screen<BlastStartScreen>().Show(result);
        YardBackdrop.Hide();
        // During the first tutorials, the daily rewards are hidden. ShowDaily animates them afterwards.
        if (!TutorInProgress)
            await screen.PlayDailyAnim();
    }

    static async Task<BlastEcoScreen.GameResult?> PlayRound(BlastLevel level)
    {
        // The screen is typed by its base class, which also plays rounds of events.
        var result = await ScreenController.Screen<BlastEcoScreen>().Show(level).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
        return (BlastEcoScreen.GameResult?)result;
    }

    static async Task ShowAward(ItemStack[] reward)
    {
        var awards = await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward, "avani", BlastEventWinScreen.Header));
        BlastTutorial.TryStartChest(awards).Forget();
        await awards;
    }

    /// <summary>Shows the daily rewards, which were hidden during the tutorial.</summary>
    public async Task ShowDaily()
    {
        DailyView.Object.Active = true;
        _ruby.Object.Active = Blast.InstanceReadonly.DailyUnlocked;
        await Motions.Pop(DailyView).Ended;
        await PlayDailyAnim();
    }

    /// <summary>Animates the daily rewards that the last round has unlocked or given.</summary>
    public async Task PlayDailyAnim()
    {
        if (_previousGameResult is not { } round)
            return;
        if (round.UnlockReward is { } unlockReward)
        {
            await DailyView.PlayUnlockAnim(unlockReward);
            await BlastTutorial.StartDaily(this);
            // The rounds that were won earlier today now count, too, so the whole tower is built.
            await PlayTower(round, shown: 0);
        }
        else if (round.Result.IsWon)
            // The crate of this round is the only one that isn't on the tower yet.
            await PlayTower(round, shown: round.Result.completedToday - 1);
    }

    /// <summary>Animates how the tower of today's won rounds grows, and gives the daily rewards that it reaches.</summary>
    /// <param name="shown">The number of crates on the tower at the start.</param>
    async Task PlayTower(LastRound round, int shown)
    {
        // At the end, the tower gets the crates that haven't reached another reward.
        foreach (var (reward, count) in round.DailyRewards.Append((null, round.Result.completedToday)).TakeWhile(_ => IsCurrent()))
        {
            // A reward can come late, when the tower is already higher.
            await DailyView.PlayBarAnim(reward, Math.Min(shown, count), count);
            shown = count;
        }
        // If a new day has begun since the end of the round, this shows the new day.
        if (IsCurrent())
            DailyView.Setup();

        // If the player closes the screen during an animation, the rest isn't shown any more.
        bool IsCurrent() => _previousGameResult == round && !IsDestroyed;
    }

    /// <summary>The result of a round. Counters don't include its daily rewards until the player has seen them, or until this object is disposed.</summary>
    sealed class LastRound(BlastEcoScreen.GameResult result) : IDisposable
    {
        public BlastEcoScreen.GameResult Result => result;

        /// <summary>The daily rewards that the player got, each with the number of crates on the tower that has brought it.</summary>
        public (FakeStack? Reward, int Count)[] DailyRewards { get; } = [.. result.dailyRewards.Select(daily => (HoldBack(daily.reward), daily.completed))];

        /// <summary>The reward for unlocking the daily rewards, or null if this round hasn't done that.</summary>
        public FakeStack? UnlockReward { get; } = HoldBack(result.unlockReward);

        public void Dispose()
        {
            foreach (var (reward, _) in DailyRewards)
                reward?.Dispose();
            UnlockReward?.Dispose();
        }

        static FakeStack? HoldBack(ItemStack[]? reward) => reward == null ? null : new FakeStack(reward).Fly();
    }
}
