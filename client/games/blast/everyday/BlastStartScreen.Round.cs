using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Plays a round and shows its rewards.
public sealed partial class BlastStartScreen
{
    BlastEcoScreen.GameResult? _previousGameResult;

    /// <summary>The daily rewards from the last round. Counters don't include them until the player has seen them.</summary>
    FakeStack[] _dailyRewards = [];

    FakeStack? _unlockReward;

    /// <summary>Whether new daily rewards can be won, because a new day has begun since the player last closed this screen.</summary>
    public static bool HasNewDaily => Blast.InstanceReadonly.DailyUnlocked && GameTime.CorrectPastDay(Storage.Player().day) < Today;

    static int Today => GameTime.CurrentDay(GameTime.timezone);

    /// <summary>Plays a round, then opens this screen again and shows the rewards of the round.</summary>
    public static async Task StartGame(BlastLevel level)
    {
        BlastEcoScreen.GameResult? result = null;
        if (level.IsWon
            || Inventory.InstanceReadonly.Enough(level.LevelCost)
            || await ScreenController.Screen<BlastEnergyScreen>().Show().WaitForResult<BlastEnergyScreen, bool>())
            result = (BlastEcoScreen.GameResult?)await ScreenController.Screen<BlastEcoScreen>()
                .Show(level)
                .WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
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

        int today = result.completedToday, completed = isUnlocked ? 0 : today - 1;
        for (int i = 0; _previousGameResult == result && (completed < today || i < _dailyRewards.Length); i++)
        {
            var reward = _dailyRewards.ElementAtOrDefault(i);
            int next = reward != null ? result.dailyRewards[i].completed : today;
            await DailyView.PlayBarAnim(reward, Math.Min(completed, next), next);
            completed = next;
        }
        // If a new day has begun since the end of the round, the view must show the new day.
        if (Blast.InstanceReadonly.GetCompletedToday() != today && !IsDestroyed)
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
        (_dailyRewards, _unlockReward, _previousGameResult) = ([], null, null);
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
