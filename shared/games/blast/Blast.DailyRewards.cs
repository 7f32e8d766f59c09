namespace Corvane.Modules;

// The daily rewards, for winning a number of rounds on the same day. They are unlocked after a certain number of rounds, won or lost.
// Blast.cs declares the counters, because the members of a module are stored in the order of the code.
public sealed partial class Blast
{
    /// <summary>Whether the player has ended enough rounds for the daily rewards. Unlike <see cref="daily"/>, doesn't wait for the reward.</summary>
    public bool DailyUnlocked => daily || plays >= BlastData.Instance.requiredPlays;

    public bool AllDailyRewardsClaimed => dailyClaimed >= BlastData.Instance.dailyRewards.Length;

    /// <summary>Returns the number of rounds that the player has won today, in the device's time zone.</summary>
    public int GetCompletedToday() => CountsFor(GameTime.CurrentDay(GameTime.timezone)) ? dailyCompleted : 0;

    /// <summary>Unlocks the daily rewards if the player has ended enough rounds, and gives the player <see cref="BlastData.unlockReward"/>.</summary>
    /// <returns>The items that the player has received. Null if nothing was unlocked, for example because that has already happened.</returns>
    ItemStack[]? TryUnlockDaily()
    {
        if (daily || !DailyUnlocked)
            return null;
        daily = true;
        return BlastData.Instance.unlockReward.ToVariant() is { } reward ? Award(reward, TransactionSource.BlastDailyUnlockReward) : [];
    }

    /// <summary>Gives the player all daily rewards that are due. Does that only once for each reward and day, however often it is called.</summary>
    /// <param name="today">The current day in the player's time zone, counted from 1970.</param>
    /// <param name="newVictories">The number of rounds that the player has won since the last call.</param>
    /// <returns>The rewards that were given now. Empty if the daily rewards aren't unlocked yet.</returns>
    List<CompleteResponse.DailyReward> GrantDailyRewards(int today, int newVictories = 0)
    {
        if (!CountsFor(today))
            (day, dailyCompleted, dailyClaimed) = (today, 0, 0);
        dailyCompleted += newVictories;

        var given = new List<CompleteResponse.DailyReward>();
        if (!daily)
            return given;
        // The configuration lists the rewards in the order in which players reach them.
        BlastData.DailyReward[] due = [.. BlastData.Instance.dailyRewards.Skip(dailyClaimed).TakeWhile(award => award.completed <= dailyCompleted)];
        dailyClaimed += due.Length;
        foreach (var award in due)
            if (award.Reward is { } reward)
                given.Add(new()
                {
                    reward = Award(reward, new TransactionInfo(TransactionSource.BlastDailyReward, dailyCompleted)),
                    completed = award.completed,
                });
        return given;
    }

    /// <summary>Whether the daily counters belong to this day. Also true if a change of the time zone has led back to the previous day.</summary>
    bool CountsFor(int today) => GameTime.CorrectPastDay(day) >= today;
}
