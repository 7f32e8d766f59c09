using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Plays a round, then opens this screen again and animates the daily rewards that the round has brought.
public sealed partial class BlastStartScreen
{
    /// <summary>The result of the last round, until its rewards have been shown. Null if the screen was opened without a round.</summary>
    BlastEcoScreen.GameResult? _previousGameResult;

    /// <summary>The daily rewards from the last round, with the number of today's won rounds that brought them.</summary>
    /// <remarks>Counters don't include them, nor the reward below, until the player has seen them.</remarks>
    (FakeStack Reward, int Completed)[] _dailyRewards = [];

    /// <summary>The reward for unlocking the daily rewards, or null if the last round hasn't done that.</summary>
    FakeStack? _unlockReward;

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
        if (_previousGameResult is not { } result)
            return;
        if (_unlockReward is { } unlockReward)
        {
            await DailyView.PlayUnlockAnim(unlockReward);
            await BlastTutorial.StartDaily(this);
            // The rounds that were won earlier today now count, too, so the whole tower is built.
            await PlayTower(result, shown: 0);
        }
        else if (result.levelReward != null)
            // The round was won. Its crate is the only one that isn't on the tower yet.
            await PlayTower(result, shown: result.completedToday - 1);
    }

    /// <summary>Animates how the tower of today's won rounds grows, and gives the daily rewards that it reaches.</summary>
    /// <param name="shown">The number of crates on the tower at the start.</param>
    async Task PlayTower(BlastEcoScreen.GameResult result, int shown)
    {
        foreach (var (reward, completed) in _dailyRewards.TakeWhile(_ => IsCurrent()))
        {
            await DailyView.PlayBarAnim(reward, Math.Min(shown, completed), completed);
            shown = completed;
        }
        // The last rounds may not have reached another reward.
        if (shown < result.completedToday && IsCurrent())
            await DailyView.PlayBarAnim(null, shown, result.completedToday);
        // If a new day has begun since the end of the round, the view must show the new day.
        if (Blast.InstanceReadonly.GetCompletedToday() != result.completedToday && !IsDestroyed)
            DailyView.Setup();

        // If the player closes the screen during an animation, the rest isn't shown any more.
        bool IsCurrent() => _previousGameResult == result;
    }

    /// <summary>Keeps the counters from showing rewards that the player hasn't seen yet.</summary>
    void HoldBack(BlastEcoScreen.GameResult? gameResult)
    {
        EndFlights();
        _previousGameResult = gameResult;
        _dailyRewards = [.. gameResult?.dailyRewards.Select(daily => (new FakeStack(daily.reward).Fly(), daily.completed)) ?? []];
        _unlockReward = gameResult?.unlockReward is { } reward ? new FakeStack(reward).Fly() : null;
    }

    /// <summary>Updates the counters to show all rewards, including those that were never animated because the player left the screen.</summary>
    void EndFlights()
    {
        foreach (var (reward, _) in _dailyRewards)
            reward.Dispose();
        Utils.Take(ref _unlockReward)?.Dispose();
        _dailyRewards = [];
        _previousGameResult = null;
    }
}
