namespace Corvane.Modules;

/// <summary>The farm dog. It arrives after a quest and then brings a reward every day. Later, it gets a doghouse.</summary>
public sealed partial class FarmDog : Module<FarmDog>, IServerEventObserver<QuestCompletedEvent>, IServerEventObserver<PaymentCompleteEvent>
{
    /// <summary>The name that the player has chosen, or empty.</summary>
    public string? dogName { get; internal set; }

    /// <summary>The day of the last attempt to get the daily reward, in the player's time zone.</summary>
    public int day { get; internal set; }

    public bool dailyClaimed { get; internal set; }

    /// <summary>The number of daily rewards since the last premium reward or missed day. Determines the chance of the next premium reward.</summary>
    /// <remarks>Only days with a premium doghouse count. Restarts after the last day in <see cref="FarmDogData.PremiumDailyReward.chanceByDay"/>.</remarks>
    public int currentRewardDay { get; internal set; }

    public bool claimedDoghouseReward { get; internal set; }

    /// <summary>Whether the player has bought a premium doghouse and hasn't received its first reward yet.</summary>
    public bool needClaimPremiumDoghouseReward { get; internal set; }

    public FarmDogState state { get; internal set; }

    /// <summary>The time at which the dog arrives or the doghouse is finished, or null.</summary>
    public Timestamp endTime { get; internal set; }

    public string DogName => string.IsNullOrEmpty(dogName) ? FarmDogData.Instance.defaultName.ToString()! : dogName;

    public bool UnlockedDog => state != FarmDogState.DogLocked;

    public bool BuiltDefaultDoghouse => state == FarmDogState.DoghouseBuilt;

    public bool BuiltPremiumDoghouse => state == FarmDogState.PremiumDoghouseBuilt;

    public bool BuiltAnyDoghouse => BuiltDefaultDoghouse || BuiltPremiumDoghouse;

    public bool CanStartDogUnlock =>
        !UnlockedDog && endTime.IsNull && FarmDogData.Instance.dogRequiredQuest is { } quest && Quests.InstanceReadonly.IsCompleted(quest);

    public bool CanUnlockDogNow => !UnlockedDog && TimerPassed;

    public bool CanStartDoghouseBuild =>
        state == FarmDogState.DogUnlocked && endTime.IsNull && DoghouseSlot(PlayerCity.InstanceReadonly) is { Unlocked: true, IsBuilt: false };

    public bool CanBuildDefaultDoghouseNow => state == FarmDogState.DogUnlocked && TimerPassed;

    public bool CanClaimDoghouseReward => BuiltAnyDoghouse && !claimedDoghouseReward;

    bool TimerPassed => !endTime.IsNull && endTime.Passed;

    public Timestamp NextDailyRewardTime(Duration timezone) => Timestamp.DayStart(GameTime.CorrectPastDay(day) + 1, timezone.ClampTimezone());

    public bool CanClaimDailyReward(Duration timezone) => UnlockedDog && (NextDailyRewardTime(timezone).Passed || !dailyClaimed);

    public static PlayerCitySlotBuilding? DoghouseSlot(PlayerCity city) =>
        city.slots[FarmDogData.Instance.doghouseSlot] as PlayerCitySlotBuilding;

    bool IServerEventObserver<QuestCompletedEvent>.Event(QuestCompletedEvent data)
    {
        if (data.questData.itemId != FarmDogData.Instance.dogRequiredQuest?.itemId || !CanStartDogUnlock)
            return false;
        endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime;
        AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.DogTimerStarted).ServerTrack();
        return true;
    }

    /// <summary>Builds a premium doghouse at once when the player has paid for it, even if the dog hasn't arrived yet.</summary>
    bool IServerEventObserver<PaymentCompleteEvent>.Event(PaymentCompleteEvent data)
    {
        if (data.purchasable is not CitySlotSkinPromoData { skin: { } skin }
            || DoghouseSlot(PlayerCity.InstanceReadonly)?.data?.SlotSkins.Any(offered => offered.itemId == skin.itemId) != true)
            return false;
        // Without this check, the purchase could fail if a doghouse is already built.
        if (!DoghouseSlot(PlayerCity.InstanceReadonly)!.IsBuilt)
            FinishDoghouse();
        state = FarmDogState.PremiumDoghouseBuilt;
        endTime = Timestamp.Null;
        needClaimPremiumDoghouseReward = true;
        DoghouseSlot(PlayerCity.Instance)!.SetSkin(skin, 0);
        SkinReward.Instance.AddSkin(skin, FarmDogData.Instance.doghouseSlot);
        return true;
    }

    void FinishDoghouse()
    {
        if (BuiltAnyDoghouse)
            return;
        var slot = DoghouseSlot(PlayerCity.Instance)!;
        if (slot.IsBuilt)
            RequestBase.Fail("Doghouse slot is already built");
        slot.BuildInitial(1);
        state = FarmDogState.DoghouseBuilt;
        endTime = Timestamp.Null;
    }
}
