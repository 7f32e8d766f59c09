namespace Corvane.Modules;

// The dog's daily reward. With a premium doghouse, it can be a premium reward instead of the ordinary one. The chance rises each day until the player gets one.
public sealed partial class FarmDog
{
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

    public Timestamp NextDailyRewardTime(Duration timezone) => Timestamp.DayStart(GameTime.CorrectPastDay(day) + 1, timezone.ClampTimezone());

    public bool CanClaimDailyReward(Duration timezone) => UnlockedDog && (NextDailyRewardTime(timezone).Passed || !dailyClaimed);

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
    /// <remarks>The first reward after the purchase of a premium doghouse is always a premium one.</remarks>
    ItemStack ClaimDailyReward()
    {
        var config = FarmDogData.Instance;
        // Today's row in the table of chances. Only days with a premium doghouse count. After the last row, the first one follows.
        int chanceDay = currentRewardDay;
        if (BuiltPremiumDoghouse)
            chanceDay = IntMath.Remainder(chanceDay, config.premiumDailyReward.MaxDay) + 1;

        bool isPremium = DrawPremium(chanceDay);
        needClaimPremiumDoghouseReward = false;
        dailyClaimed = true;
        currentRewardDay = isPremium ? 0 : chanceDay;
        var reward = isPremium ? config.premiumDailyReward : config.dailyReward;
        return ItemStack.Currency(reward.currency, RNG.Instance.Range(reward.count));
    }

    /// <summary>Decides at random whether today's reward is a premium one.</summary>
    bool DrawPremium(int chanceDay)
    {
        if (!BuiltPremiumDoghouse && !needClaimPremiumDoghouseReward)
            return false;
        // Uses a random number even if the result is certain. Client and server must do the same.
        bool isLucky = RNG.Instance.Range(0, 100) < FarmDogData.Instance.premiumDailyReward.GetChanceByDay(chanceDay);
        return isLucky || needClaimPremiumDoghouseReward;
    }
}
