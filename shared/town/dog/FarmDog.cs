namespace Corvane.Modules;

/// <summary>The farm dog. It arrives after a quest and then brings a reward every day. Later, it gets a doghouse.</summary>
/// <remarks>
/// When the quest is completed, a timer runs until the dog can arrive. A second one then runs until its doghouse is finished. Both end with a request of the
/// client. A premium doghouse, which players buy for real money, is built at once, in any state.
/// </remarks>
public sealed partial class FarmDog : Module<FarmDog>
{
    /// <summary>The name that the player has chosen, or empty.</summary>
    public string? dogName { get; internal set; }

    /// <summary>The day of the last attempt to get the daily reward, in the player's time zone.</summary>
    public int day { get; internal set; }

    /// <summary>Whether the player has received the daily reward of <see cref="day"/>.</summary>
    public bool dailyClaimed { get; internal set; }

    /// <summary>The number of daily rewards since the last premium reward or missed day. Determines the chance of the next premium reward.</summary>
    /// <remarks>Only days with a premium doghouse count. Restarts after the last day in <see cref="FarmDogData.PremiumDailyReward.chanceByDay"/>.</remarks>
    public int currentRewardDay { get; internal set; }

    /// <summary>Whether the player has received the reward for the first doghouse.</summary>
    public bool claimedDoghouseReward { get; internal set; }

    /// <summary>Whether the player has bought a premium doghouse and hasn't received its first reward yet.</summary>
    public bool needClaimPremiumDoghouseReward { get; internal set; }

    public FarmDogState state { get; internal set; }

    /// <summary>The end of the current timer: for the dog's arrival or, after that, for its doghouse. <see cref="Timestamp.Null"/> if no timer runs.</summary>
    public Timestamp endTime { get; internal set; }

    public string DogName => string.IsNullOrEmpty(dogName) ? FarmDogData.Instance.defaultName.ToString()! : dogName;

    public bool UnlockedDog => state != FarmDogState.DogLocked;

    public bool BuiltDefaultDoghouse => state == FarmDogState.DoghouseBuilt;

    public bool BuiltPremiumDoghouse => state == FarmDogState.PremiumDoghouseBuilt;

    public bool BuiltAnyDoghouse => BuiltDefaultDoghouse || BuiltPremiumDoghouse;

    /// <summary>Whether the timer for the dog's arrival can start.</summary>
    public bool CanStartDogUnlock =>
        !UnlockedDog && endTime.IsNull && FarmDogData.Instance.dogRequiredQuest is { } quest && Quests.InstanceReadonly.IsCompleted(quest);

    /// <summary>Whether the timer for the dog's arrival has ended.</summary>
    public bool CanUnlockDogNow => !UnlockedDog && TimerPassed;

    /// <summary>Whether the timer for the doghouse can start.</summary>
    public bool CanStartDoghouseBuild =>
        state == FarmDogState.DogUnlocked && endTime.IsNull && DoghouseSlot(PlayerCity.InstanceReadonly) is { Unlocked: true, IsBuilt: false };

    /// <summary>Whether the timer for the doghouse has ended.</summary>
    public bool CanBuildDefaultDoghouseNow => state == FarmDogState.DogUnlocked && TimerPassed;

    public bool CanClaimDoghouseReward => BuiltAnyDoghouse && !claimedDoghouseReward;

    bool TimerPassed => !endTime.IsNull && endTime.Passed;

    /// <summary>Returns the doghouse's lot in the town, or null if the town doesn't have it.</summary>
    public static PlayerCitySlotBuilding? DoghouseSlot(PlayerCity city) =>
        city.slots[FarmDogData.Instance.doghouseSlot] as PlayerCitySlotBuilding;
}
