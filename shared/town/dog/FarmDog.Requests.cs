using System.Globalization;

namespace Corvane.Modules;

// What the player does with the dog and its house.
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
            // Towns of older builds may have a doghouse that waits for its dog.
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
            // Client and server must agree on the capitals, whatever language their machines speak.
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

    /// <summary>Claims what the dog found today. A second claim on a day gives nothing.</summary>
    public sealed class TryClaimDailyReward : Request<Inventory.RewardsResponse>
    {
        /// <summary>The player's offset from UTC.</summary>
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

    // A day only ever begins later: going back and forth between time zones gives no second reward.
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
