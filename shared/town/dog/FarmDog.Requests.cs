using System.Globalization;

namespace Corvane.Modules;

// The requests for the dog and its doghouse. A single timer, endTime, first runs until the dog arrives, then until its doghouse is finished.
public sealed partial class FarmDog
{
    /// <summary>Lets the dog arrive when its timer has ended. If there is room for the doghouse, its construction begins.</summary>
    public sealed class UnlockDog : Request
    {
        protected override void Process(FarmDog module)
        {
            if (module.UnlockedDog)
                Fail("Farm dog is already unlocked");
            if (!module.TimerPassed)
                Fail("Cannot unlock Farm Dog. Unlock timer is null or not passed.");
            module.endTime = Timestamp.Null;
            // Profiles from older versions may have a doghouse before the dog has arrived.
            bool hasDoghouse = DoghouseSlot(PlayerCity.InstanceReadonly) is { IsBuilt: true };
            module.state = hasDoghouse ? FarmDogState.DoghouseBuilt : FarmDogState.DogUnlocked;
            if (!hasDoghouse && module.CanStartDoghouseBuild)
                module.endTime = Timestamp.Now + FarmDogData.Instance.doghouseBuildTime;
            AnalyticsEvent.DogProgress(AnalyticsEvent.FarmDogStatStep.DogUnlocked).ServerTrack();
        }
    }

    /// <summary>Gives the dog a name. An empty name changes nothing, so that the dog keeps its previous one.</summary>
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

    /// <summary>Finishes the ordinary doghouse when its timer has ended.</summary>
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
            var slot = DoghouseSlot(PlayerCity.Instance)!;
            if (slot.IsBuilt)
                Fail("Doghouse slot is already built");
            slot.BuildInitial(1);
            module.state = FarmDogState.DoghouseBuilt;
            module.endTime = Timestamp.Null;
        }
    }

    /// <summary>Gives the player the reward for the first doghouse, whichever it is. There is only one such reward.</summary>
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
            if (module.dailyClaimed)
                return;
            var reward = module.ClaimDailyReward();
            Inventory.Instance.Award(reward, checkStorage: false, TransactionSource.DogDailyBonus);
        }
    }

    /// <summary>Allows the next daily reward if a new day has begun. Does nothing if the day is earlier, for example in another time zone.</summary>
    /// <remarks>After a day without a reward, the chance of a premium reward starts from the beginning.</remarks>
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

    /// <summary>Chooses today's reward, and records that the player has received it.</summary>
    /// <remarks>With a premium doghouse, the chance of a premium reward rises each day. The first reward after its purchase is always a premium one.</remarks>
    ItemStack ClaimDailyReward()
    {
        var config = FarmDogData.Instance;
        // The number of days without a premium reward, including today. Only days with a premium doghouse count.
        int rewardDay = currentRewardDay;
        if (BuiltPremiumDoghouse)
            rewardDay = IntMath.Remainder(rewardDay, config.premiumDailyReward.MaxDay) + 1;

        bool isPremium = DrawPremium(rewardDay);
        needClaimPremiumDoghouseReward = false;
        dailyClaimed = true;
        currentRewardDay = isPremium ? 0 : rewardDay;
        var reward = isPremium ? config.premiumDailyReward : config.dailyReward;
        return ItemStack.Currency(reward.currency, RNG.Instance.Range(reward.count));
    }

    /// <summary>Decides at random whether today's reward is a premium one.</summary>
    bool DrawPremium(int rewardDay)
    {
        if (!BuiltPremiumDoghouse && !needClaimPremiumDoghouseReward)
            return false;
        // Uses a random number even if the result is certain. Client and server must do the same.
        bool isLucky = RNG.Instance.Range(0, 100) < FarmDogData.Instance.premiumDailyReward.GetChanceByDay(rewardDay);
        return isLucky || needClaimPremiumDoghouseReward;
    }
}
