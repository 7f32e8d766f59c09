using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// Which step of the dog's introduction is next, whether it is due, and what the player does to make it due. The device stores the next step.
// The profile contains the rest: whether the dog has arrived, whether it has a house, and the countdown for both.
public sealed partial class GameSceneFarmDog
{
    /// <summary>The steps in which the game introduces the dog, in their order.</summary>
    public enum DogState
    {
        /// <summary>Nothing is due. The player hasn't completed the quest that announces the dog, waits for the dog, or has seen all steps.</summary>
        None = 0,

        /// <summary>The quest is completed: a screen shows when the dog will arrive.</summary>
        UnlockDogTeaser = 1,

        /// <summary>The time is up, and the player has unlocked the dog: a scenario shows its arrival.</summary>
        UnlockDogFinish = 2,

        /// <summary>The player names the dog and collects its first reward.</summary>
        FirstRewardTutorial = 3,

        /// <summary>A scenario shows how construction of the doghouse starts.</summary>
        DoghouseStart = 4,
    }

    public bool CanShowDogTeaser => Next == DogState.UnlockDogTeaser && !Dog.UnlockedDog && FarmDogData.Instance.GetRequirement() is null;

    public bool CanShowUnlockDogFinish => Next == DogState.UnlockDogFinish && Dog.UnlockedDog;

    public bool CanShowFirstRewardTutorial => Next == DogState.FirstRewardTutorial && CanClaimDailyReward;

    public bool CanShowDoghouseStart => Next == DogState.DoghouseStart && Dog is { UnlockedDog: true, BuiltAnyDoghouse: false };

    /// <summary>Whether the <see cref="FarmDogUnlockTooltip"/> may show the remaining time. False while a scenario or tutorial about the dog is due.</summary>
    public bool CanShowTimer => Next < DogState.UnlockDogFinish;

    /// <summary>The next step. During a restart, the stored data is gone, so there is none.</summary>
    static DogState Next
    {
        get => LocalStorage.Player == null ? DogState.None : Storage.Player().needShowState;
        set => Storage.Player().needShowState = value;
    }

    /// <summary>Starts the quest that announces the dog, if it is available.</summary>
    public bool TryStartDogQuest()
    {
        var quest = QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) as ScenarioClientQuestBehavior;
        if (Dog.UnlockedDog || !Dog.endTime.IsNull || quest is not { CanStart: true })
            return false;
        quest.Start().Forget();
        return true;
    }

    /// <summary>Unlocks the dog or finishes its house, if the countdown for it has ended. Otherwise shows the remaining time.</summary>
    /// <remarks>Called when the player clicks the doghouse, its empty lot or the dog's button in the HUD.</remarks>
    public async Task TryFinishDogState()
    {
        if (Dog.endTime.IsNull || Locked)
            return;
        if (Dog.CanUnlockDogNow)
        {
            using (WorldController.Instance!.Lock())
                await new FarmDog.UnlockDog();
            Next = DogState.UnlockDogFinish;
            AutoScreenSystem.TryShowScreens().Forget();
        }
        else if (Dog.CanBuildDefaultDoghouseNow)
        {
            await new FarmDog.BuildDefaultDoghouse();
            Track(AnalyticsEvent.FarmDogStatStep.DogHouseCutscene2Started);
            await Scenario.Start(FarmDogData.Instance.buildDoghouseFinish);
        }
        else
            await ScreenController.Screen<FarmDogTeaserScreen>().Show();
    }

    /// <summary>Makes the first step due. Called when the player has completed the quest that announces the dog.</summary>
    void OnDogPrerequisitesCompleted()
    {
        Next = DogState.UnlockDogTeaser;
        DoghouseEntity?.UpdateDogState();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneFarmDog, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public DogState needShowState;
    }
}
