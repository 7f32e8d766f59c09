using Corvane.Modules;

namespace Corvane;

// The leaderboard. Players join it when they reach the first stage. The event then passes through these phases:
// 1. Until EndTime, each victory updates the player's score on the leaderboard.
// 2. When the time is up, NeedSummarize is true until Summarize has given the award for the player's rank.
// 3. Reset is true as soon as that award was given, or can't be given any more. The event can then be completed.
// Players without a leaderboard skip the second phase.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>The leaderboard tier of every player. There is only one, so players of all levels compete with each other.</summary>
    public const int PlayerTier = 0;

    public bool HasLeaderboard => !string.IsNullOrEmpty(Leaderboard);

    /// <summary>Whether the leaderboard still accepts points.</summary>
    public bool IsActiveLeaderboard => !EndTime.Passed;

    /// <summary>The id of the event run to which the leaderboard belongs. Empty if the player has no leaderboard.</summary>
    /// <remarks>A leaderboard's id consists of the run's id, a unique id and the tier, separated by underscores. The run's id contains none.</remarks>
    public string EventLeaderboard => Leaderboard?.Split('_')[0] ?? "";

    /// <summary>Whether the player must still get the award for the final rank.</summary>
    public bool NeedSummarize => !Reset && EndTime.Passed && HasLeaderboard;

    public override bool CanComplete => EndTime.Passed && !NeedSummarize;

    public override PromoCompleteMode Result => HasLeaderboard ? PromoCompleteMode.Completed : PromoCompleteMode.Canceled;

    /// <summary>Adds points to the player's score, gives the awards of the stages that it reaches, and updates the leaderboard.</summary>
    public async Task AddScore(int amount, Promotions.CompleteMinigameResponse response)
    {
        EventAwardsUtils.AddScoreWithStage(this, amount, response, multiStage: false);
        bool hasReachedFirstStage = ScoreWithIterations >= (AwardData.FirstAward?.scorePeriod ?? 0);
        if (!hasReachedFirstStage || !IsActiveLeaderboard)
            return;
        if (!HasLeaderboard)
            await Register();
        if (HasLeaderboard)
            await TLE.InstanceReadonly.SetScore(Leaderboard!, ScoreWithIterations);
    }

    /// <summary>Gives the award for the player's final rank. Does nothing if the leaderboard service doesn't respond; the client then tries again.</summary>
    public async Task Summarize(Promotions.SummarizeEventResponse response)
    {
        if (Reset)
            return;
        var rankResponse = await TLE.InstanceReadonly.GetPlayerRank(Leaderboard!);
        if (!rankResponse.HasResponded)
            return;
        // From here on, the player has no further claim, even if the service doesn't know the player or the rank has no award.
        Reset = true;
        if (rankResponse.Value is not { rank: var rank })
            return;
        response.Rank = rank;
        if (Data.awardData.FindAward(rank) is not { } row)
            return;
        response.Awards = row.Awards;
        Inventory.Instance.Award(row.Awards, checkStorage: false,
            // Analytics record the tier in place of an item.
            new TransactionInfo(TransactionSource.MiniGameRatingReward, (ItemId)PlayerTier, rank, AnalyticsGuidJson));
    }

    public override void Complete(PromoCompleteMode mode)
    {
        if (mode == PromoCompleteMode.Completed && !Reset)
            throw new AssertionException("First take the reward");
        base.Complete(mode);
    }

    /// <summary>Forgets the leaderboard, so that the event can end without an award for the player's rank.</summary>
    public void ResetLeaderboard()
    {
        Leaderboard = null;
        Reset = true;
    }

    /// <summary>Sets the id of the run for progress that was stored by an older version of the game.</summary>
    internal void MigrateGuid() => guid = FinishTime.Passed ? "" : Data.NearestSchedule.ToGuid(Data.itemId);

    /// <summary>Checks after the event whether its leaderboard still exists. If not, the event ends without an award for the player's rank.</summary>
    protected override async Task<bool> OnNewSession()
    {
        if (!HasLeaderboard || IsActiveLeaderboard)
            return false;
        bool exists = await ExistLeaderboard(Leaderboard!);
        if (exists)
            return false;
        ResetLeaderboard();
        return true;
    }

    /// <summary>Returns whether a leaderboard exists. Also returns true if the service doesn't respond.</summary>
    static async Task<bool> ExistLeaderboard(string id)
    {
        var response = await TLE.InstanceReadonly.GetEventInfoFromLeaderboard(id);
        return !response.HasResponded || response.Value != null;
    }

    /// <summary>Adds the player to a leaderboard, whose end is then also the end of the event for the player.</summary>
    /// <remarks>Does nothing if the service doesn't respond. The next points then try it again.</remarks>
    async Task Register()
    {
        var properties = await TLE.InstanceReadonly.RegisterInLeaderboard(guid!, PlayerTier, GetPlayerInfo(Profile.current!));
        if (properties == null)
            return;
        Leaderboard = properties.Id;
        var instance = properties.TLEInstanceProperties!;
        FinishTime = Timestamp.FromDateTime(instance.StartTime) + Duration.FromTimeSpan(instance.Duration);
    }
}
