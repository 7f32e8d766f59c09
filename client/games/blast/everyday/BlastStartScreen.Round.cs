using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Plays a round and shows its rewards.
public sealed partial class BlastStartScreen
{
    /// <summary>The result of the last round, until its rewards have been shown. Null if the screen was opened without a round.</summary>
    BlastEcoScreen.GameResult? _previousGameResult;

    /// <summary>The daily rewards from the last round. Counters don't include them until the player has seen them.</summary>
    FakeStack[] _dailyRewards = [];

    FakeStack? _unlockReward;

    /// <summary>Whether new daily rewards can be won, because a new day has begun since the player last closed this screen.</summary>
    public static bool HasNewDaily => Blast.InstanceReadonly.DailyUnlocked && GameTime.CorrectPastDay(Storage.Player().day) < Today;

    static int Today => GameTime.CurrentDay(GameTime.timezone);

    /// <summary>Plays a round, then opens this screen again and shows the rewards of the round. Offers energy to a player who has none.</summary>
    public static async Task StartGame(BlastLevel level)
    {
        bool canPlay = level.IsWon || Inventory.InstanceReadonly.Enough(level.LevelCost);
        if (!canPlay)
            canPlay = await ScreenController.Screen<BlastEnergyScreen>().Show().WaitForResult<BlastEnergyScreen, bool>();
        var result = canPlay ? await PlayRound(level) : null;
        if (result?.levelReward is { Length: > 0 } reward)
        {
            var awards = await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward, "avani", BlastEventWinScreen.Header));
            BlastTutorial.TryStartChest(awards).Forget();
            await awards;
        }
        var screen = await ScreenController.Screen<BlastStartScreen>().Show(result);
        YardBackdrop.Hide();
        if (!TutorInProgress)
            await screen.PlayDailyAnim();
    }

    static async Task<BlastEcoScreen.GameResult?> PlayRound(BlastLevel level)
    {
        var result = await ScreenController.Screen<BlastEcoScreen>().Show(level).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
        return (BlastEcoScreen.GameResult?)result;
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
        bool isUnlocked = _unlockReward != null;
        if (_unlockReward is { } unlockReward)
        {
            await DailyView.PlayUnlockAnim(unlockReward);
            await BlastTutorial.StartDaily(this);
        }
        else if (result.levelReward == null)
            return;

        // The number of crates on the tower. It grows to the crate of each reward, then to that of the last round.
        int shown = isUnlocked ? 0 : result.completedToday - 1;
        // The result changes when the screen closes or opens again. Its rewards are then no longer shown.
        for (int i = 0; i < _dailyRewards.Length && _previousGameResult == result; i++)
        {
            int next = result.dailyRewards[i].completed;
            await DailyView.PlayBarAnim(_dailyRewards[i], Math.Min(shown, next), next);
            shown = next;
        }
        if (shown < result.completedToday && _previousGameResult == result)
            await DailyView.PlayBarAnim(null, shown, result.completedToday);
        // If a new day has begun since the end of the round, the view must show the new day.
        if (Blast.InstanceReadonly.GetCompletedToday() != result.completedToday && !IsDestroyed)
            DailyView.Setup();
    }

    /// <summary>Keeps the counters from showing rewards that the player hasn't seen yet.</summary>
    void HoldBack(BlastEcoScreen.GameResult? gameResult)
    {
        EndFlights();
        _previousGameResult = gameResult;
        _dailyRewards = [.. gameResult?.dailyRewards.Select(daily => new FakeStack(daily.reward).Fly()) ?? []];
        _unlockReward = gameResult?.unlockReward is { } reward ? new FakeStack(reward).Fly() : null;
    }

    /// <summary>Updates the counters to show all rewards, including those that were never animated because the player left the screen.</summary>
    void EndFlights()
    {
        foreach (var reward in _dailyRewards)
            reward.Dispose();
        _unlockReward?.Dispose();
        _dailyRewards = [];
        _unlockReward = null;
        _previousGameResult = null;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The day on which the screen was last closed.</summary>
        public int day;

        public List<ItemId> seenRewards = [];
    }

    sealed class Storage : LocalStorage.LocalStorageData<BlastStartScreen, StorageData>;
}
