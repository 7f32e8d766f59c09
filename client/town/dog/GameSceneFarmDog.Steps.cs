using Corvane.Gui.Town;

namespace Corvane.Town;

// Which step of the dog's introduction is next, and whether it is due. The device stores the next step.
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

    sealed class Storage : LocalStorage.LocalStorageData<GameSceneFarmDog, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public DogState needShowState;
    }
}
