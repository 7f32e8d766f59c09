namespace Corvane.Modules;

// The daily rewards, for winning a number of rounds on the same day. They are unlocked after a certain number of rounds, won or lost.
// The main part of this class stores the state: "plays" and "daily" for unlocking, and "day", "dailyCompleted" and "dailyClaimed" for the current day.
public sealed partial class Blast
{
    /// <summary>Whether the player has ended enough rounds for the daily rewards. Unlike <see cref="daily"/>, doesn't wait for the reward.</summary>
    public bool DailyUnlocked => daily || plays >= BlastData.Instance.requiredPlays;

    public bool AllDailyRewardsClaimed => dailyClaimed >= BlastData.Instance.dailyRewards.Length;

    /// <summary>Returns the number of rounds that the player has won today, in the device's time zone.</summary>
    public int GetCompletedToday() => GameTime.CorrectPastDay(day) >= GameTime.CurrentDay(GameTime.timezone) ? dailyCompleted : 0;

    /// <summary>Unlocks the daily rewards if the player has ended enough rounds, and gives the player <see cref="BlastData.unlockReward"/>.</summary>
    /// <returns>The items that the player has received, or null if nothing was unlocked.</returns>
    ItemStack[]? TryUnlockDaily()
    {
        if (daily || !DailyUnlocked)
            return null;
        daily = true;
        return BlastData.Instance.unlockReward.ToVariant() is { } reward ? Award(reward, TransactionSource.BlastDailyUnlockReward) : [];
    }

    /// <summary>Resets the daily counters when a new day starts, but not when a change of the time zone leads back to the previous day.</summary>
    void SetDay(int today)
    {
        if (GameTime.CorrectPastDay(day) >= today)
            return;
        day = today;
        dailyCompleted = 0;
        dailyClaimed = 0;
    }

    List<CompleteResponse.DailyReward> GrantDailyRewards()
    {
        var given = new List<CompleteResponse.DailyReward>();
        if (!daily)
            return given;
        foreach (var award in BlastData.Instance.dailyRewards.Skip(dailyClaimed).TakeWhile(award => award.completed <= dailyCompleted))
        {
            dailyClaimed++;
            if (award.Reward is { } reward)
                given.Add(new()
                {
                    reward = Award(reward, new TransactionInfo(TransactionSource.BlastDailyReward, dailyCompleted)),
                    completed = award.completed,
                });
        }
        return given;
    }
}
