namespace Corvane.Modules;

// What happens to the dog when the player completes a quest or buys a premium doghouse.
public sealed partial class FarmDog : IServerEventObserver<QuestCompletedEvent>, IServerEventObserver<PaymentCompleteEvent>
{
    /// <summary>Starts the timer for the dog's arrival after the required quest.</summary>
    bool IServerEventObserver<QuestCompletedEvent>.Event(QuestCompletedEvent data)
    {
        if (data.questData.itemId != FarmDogData.Instance.dogRequiredQuest?.itemId || !CanStartDogUnlock)
            return false;
        endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime;
        AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.DogTimerStarted).ServerTrack();
        return true;
    }

    /// <summary>Gives the player the doghouse after its purchase.</summary>
    bool IServerEventObserver<PaymentCompleteEvent>.Event(PaymentCompleteEvent data)
    {
        if (data.purchasable is not CitySlotSkinPromoData { skin: { } skin } || !IsDoghouseSkin(skin))
            return false;
        BuildPremiumDoghouse(skin);
        return true;
    }

    static bool IsDoghouseSkin(CitySlotSkinData skin) =>
        DoghouseSlot(PlayerCity.InstanceReadonly)?.data?.SlotSkins.Any(offered => offered.itemId == skin.itemId) == true;

    /// <summary>Builds a premium doghouse at once, even if the dog hasn't arrived yet. An ordinary doghouse only gets the new skin.</summary>
    void BuildPremiumDoghouse(CitySlotSkinData skin)
    {
        var slot = DoghouseSlot(PlayerCity.Instance)!;
        if (!BuiltAnyDoghouse)
            slot.BuildInitial(1);
        state = FarmDogState.PremiumDoghouseBuilt;
        endTime = Timestamp.Null;
        needClaimPremiumDoghouseReward = true;
        slot.SetSkin(skin, 0);
        SkinReward.Instance.AddSkin(skin, FarmDogData.Instance.doghouseSlot);
    }
}
