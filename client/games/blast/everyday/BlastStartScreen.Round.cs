using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// A round from its beginning to what it has brought.
public sealed partial class BlastStartScreen
{
    BlastEcoScreen.GameResult? _previousGameResult;

    /// <summary>What the last round has brought, as long as the player hasn't seen it.</summary>
    FakeStack[] _dailyRewards = [];

    FakeStack? _unlockReward;

    /// <summary>There are awards of a new day to be won.</summary>
    public static bool HasNewDaily => Blast.InstanceReadonly.DailyUnlocked && GameTime.CorrectPastDay(Storage.Player().day) < Today;

    static int Today => GameTime.CurrentDay(GameTime.timezone);

    /// <summary>Plays a round, and comes back with what it has brought.</summary>
    public static async Task StartGame(BlastLevel level)
    {
        BlastEcoScreen.GameResult? result = null;
        if (level.IsWon || Inventory.InstanceReadonly.Enough(level.LevelCost) || await ScreenController.Screen<BlastEnergyScreen>().Show().WaitForResult<BlastEnergyScreen, bool>())
            result = (BlastEcoScreen.GameResult?)await ScreenController.Screen<BlastEcoScreen>().Show(level).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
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

    /// <summary>The awards of a day come into sight.</summary>
    public async Task ShowDaily()
    {
        DailyView.Object.Active = true;
        _ruby.Object.Active = Blast.InstanceReadonly.DailyUnlocked;
        await Motions.Pop(DailyView).Ended;
        await PlayDailyAnim();
    }

    /// <summary>Shows what the last round has added to the tower.</summary>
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
        // Those were yesterday's.
        if (Blast.InstanceReadonly.GetCompletedToday() != today && !IsDestroyed)
            DailyView.Setup();
    }

    /// <summary>Counters don't show yet what the player is still to see.</summary>
    void HoldBack(BlastEcoScreen.GameResult? gameResult)
    {
        EndFlights();
        _previousGameResult = gameResult;
        _dailyRewards = [.. gameResult?.dailyRewards.Select(daily => new FakeStack(daily.reward).Fly()) ?? []];
        _unlockReward = gameResult?.unlockReward is { } reward ? new FakeStack(reward).Fly() : null;
    }

    /// <summary>Also what no movement has reached: the player has left, or midnight has come.</summary>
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
        /// <summary>On which the screen was last closed.</summary>
        public int day;

        public List<ItemId> seenRewards = [];
    }

    sealed class Storage : LocalStorage.LocalStorageData<BlastStartScreen, StorageData>;
}
