using System.Globalization;

namespace Corvane.Modules;

// The requests for the dog and its doghouse.
public sealed partial class FarmDog
{
    public sealed class UnlockDog : Request
    {
        protected override void Process(FarmDog module)
        {
            if (module.UnlockedDog)
                Fail("Farm dog is already unlocked");
            if (!module.TimerPassed)
                Fail("Cannot unlock Farm Dog. Unlock timer is null or not passed.");
            module.state = FarmDogState.DogUnlocked;
            module.endTime = Timestamp.Null;
            if (module.CanStartDoghouseBuild)
                module.endTime = Timestamp.Now + FarmDogData.Instance.doghouseBuildTime;
            // Profiles from older versions may have a doghouse before the dog has arrived.
            else if (DoghouseSlot(PlayerCity.InstanceReadonly) is { IsBuilt: true })
                module.state = FarmDogState.DoghouseBuilt;
            AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.DogUnlocked).ServerTrack();
        }
    }

    public sealed class SetName : Request
    {
        public string? newName;

        protected override void Process(FarmDog module)
        {
            if (!module.UnlockedDog)
                Fail("Cannot set Farm Dog name. Dog is not unlocked yet");
            if (string.IsNullOrWhiteSpace(newName))
                return;
            // Uses the invariant culture, so that client and server get the same result on machines with different languages.
            module.dogName = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(newName.ToLowerInvariant()).Trim();
        }
    }

    public sealed class BuildDefaultDoghouse : Request
    {
        protected override void Process(FarmDog module)
        {
            if (!module.UnlockedDog)
                Fail("Cannot build doghouse while dog is not unlocked");
            if (module.BuiltAnyDoghouse)
                Fail("Cannot build default doghouse. A doghouse is already built");
            if (!module.TimerPassed)
                Fail("Cannot build default doghouse. Built time is not passed yet");
            module.FinishDoghouse();
        }
    }

    public sealed class TryClaimDefaultDoghouseReward : Request<Inventory.RewardsResponse>
    {
        protected override void Process(FarmDog module, Inventory.RewardsResponse response)
        {
            if (!module.CanClaimDoghouseReward)
                Fail("Cannot claim reward for doghouse");
            Inventory.Instance.Award(FarmDogData.Instance.doghouseReward, checkStorage: false, TransactionSource.BuildDoghouseReward);
            module.claimedDoghouseReward = true;
            AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.GotDogHouseReward).ServerTrack();
        }
    }

    /// <summary>Gives the player the dog's daily reward. A second request on the same day gives nothing.</summary>
    public sealed class TryClaimDailyReward : Request<Inventory.RewardsResponse>
    {
        /// <summary>The offset of the player's time zone from UTC.</summary>
        public Duration timezone;

        protected override void Process(FarmDog module, Inventory.RewardsResponse response)
        {
            if (!module.UnlockedDog)
                Fail("Cannot claim daily reward. Farm dog is not unlocked");
            module.StartDay(GameTime.CurrentDay(timezone.ClampTimezone()));
            if (!module.dailyClaimed)
                Inventory.Instance.Award(module.DrawDailyReward(), checkStorage: false, TransactionSource.DogDailyBonus);
        }
    }

    // The day never goes back, so changing the time zone doesn't give a second reward.
    void StartDay(int today)
    {
        int last = GameTime.CorrectPastDay(day);
        if (today <= last)
            return;
        if (today - last > 1)
            currentRewardDay = 0;
        day = today;
        dailyClaimed = false;
    }

    ItemStack DrawDailyReward()
    {
        var config = FarmDogData.Instance;
        int rewardDay = currentRewardDay;
        if (BuiltPremiumDoghouse)
            rewardDay = IntMath.Remainder(rewardDay, config.premiumDailyReward.MaxDay) + 1;

        bool premium = false;
        if (BuiltPremiumDoghouse || needClaimPremiumDoghouseReward)
            premium = RNG.Instance.Range(0, 100) < config.premiumDailyReward.GetChanceByDay(rewardDay) | needClaimPremiumDoghouseReward;
        var reward = premium ? config.premiumDailyReward : config.dailyReward;

        needClaimPremiumDoghouseReward = false;
        dailyClaimed = true;
        currentRewardDay = premium ? 0 : rewardDay;
        return ItemStack.Currency(reward.currency, RNG.Instance.Range(reward.count));
    }
}
