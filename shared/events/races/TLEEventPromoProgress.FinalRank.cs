using Corvane.Modules;

namespace Corvane;

// The award for the player's final rank on the leaderboard. When the event's time is up, NeedSummarize is true until Summarize has given the award. Only
// then can the event be completed. Without a leaderboard, it can be completed at once.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>Whether the player must still get the award for the final rank.</summary>
    public bool NeedSummarize => !IsRankSettled && EndTime.Passed && HasLeaderboard;

    public override bool CanComplete => EndTime.Passed && !NeedSummarize;

    public override PromoCompleteMode Result => HasLeaderboard ? PromoCompleteMode.Completed : PromoCompleteMode.Canceled;

    /// <summary>Whether the award for the final rank was given, or can't be given any more. Profiles store this as <c>Reset</c>.</summary>
    bool IsRankSettled
    {
        get => Reset;
        set => Reset = value;
    }

    /// <summary>Gives the award for the player's final rank. Does nothing if the leaderboard service doesn't respond; the client then tries again.</summary>
    public async Task Summarize(Promotions.SummarizeEventResponse response)
    {
        if (IsRankSettled)
            return;
        var answer = await TLE.InstanceReadonly.GetPlayerRank(Leaderboard!);
        if (!answer.HasResponded)
            return;
        IsRankSettled = true;
        // Null if the service doesn't know the player. There is no award then.
        if (answer.Value is { } row)
            GiveRankAward(row.rank, response);
    }

    /// <summary>Gives the award for a final rank, if there is one, and tells the client about it.</summary>
    void GiveRankAward(int rank, Promotions.SummarizeEventResponse response)
    {
        response.Rank = rank;
        if (Data.awardData.FindAward(rank) is not { } award)
            return;
        response.Awards = award.Awards;
        Inventory.Instance.Award(award.Awards, checkStorage: false,
            // Analytics record the tier in place of an item.
            new TransactionInfo(TransactionSource.MiniGameRatingReward, (ItemId)PlayerTier, rank, AnalyticsGuidJson));
    }

    public override void Complete(PromoCompleteMode mode)
    {
        if (mode == PromoCompleteMode.Completed && !IsRankSettled)
            throw new AssertionException("First take the reward");
        base.Complete(mode);
    }

    /// <summary>Forgets the leaderboard, so that the event can end without an award for the player's rank.</summary>
    public void ResetLeaderboard()
    {
        Leaderboard = null;
        IsRankSettled = true;
    }

    /// <summary>Checks at the start of a session whether the leaderboard still exists after the event.</summary>
    /// <returns>Whether the progress has changed.</returns>
    protected override async Task<bool> OnNewSession()
    {
        if (!HasLeaderboard || IsActiveLeaderboard)
            return false;
        bool exists = await ExistLeaderboard(Leaderboard!);
        if (!exists)
            ResetLeaderboard(); // The player's rank can't be found out any more.
        return !exists;
    }

    /// <summary>Returns whether a leaderboard exists. Also returns true if the service doesn't respond.</summary>
    static async Task<bool> ExistLeaderboard(string id)
    {
        var answer = await TLE.InstanceReadonly.GetEventInfoFromLeaderboard(id);
        return !answer.HasResponded || answer.Value != null;
    }
}
