using Corvane.Tutorials;

namespace Corvane.Events;

// Decides when the season's screens open automatically. SeasonFeature asks for that whenever the player isn't busy.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Whether the main screen should open because daily tasks are finished. False again when <see cref="ShowSeasonPassScreen"/> opens it.</summary>
    bool _needToShowWindow;

    /// <summary>Whether the end of a season, the introduction of one or the main screen is due. False while the server starts or ends a season.</summary>
    public bool NeedToShowWindow => !_changing.Locked && (FinishedData != null || CanShowStartScreen || HasNews || _needToShowWindow);

    /// <summary>Opens the screen that is due, if any. Completes when the player has closed it.</summary>
    public async Task TryShowWindow()
    {
        // This doesn't depend on _changing, because the player already has the awards of the season.
        if (FinishedData != null)
        {
            await ShowEndScreen();
            TryToStart().Forget();
        }
        else if (NeedToShowWindow)
            await ShowSeasonPassScreen(waitForClose: true);
    }

    /// <summary>On the first call of each day, lets the main screen open if daily tasks are finished. Called when the farm is loaded.</summary>
    void RemindOfDailyTasks()
    {
        int today = GameTime.CurrentDay(GameTime.timezone);
        bool isNewDay = today != Storage.Player().lastDay;
        Storage.Player().lastDay = today;
        // If the season's time is over, the player gets the points without opening the screen.
        bool hasFinishedTasks = Module is { CanBeCompleted: false, progress.CanCompleteDailyQuests: true };
        _needToShowWindow = isNewDay && hasFinishedTasks && SeasonPassIntroTutorial.Completed;
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneSeasonPass, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The day of the last call of <see cref="RemindOfDailyTasks"/>.</summary>
        public int lastDay;
    }
}
