using Corvane.Modules;

namespace Corvane;

// The leaderboard, on which the player competes with others during the event. The player joins it with the points for the first stage. Each further
// victory then updates the score there. TLEEventPromoProgress.FinalRank.cs gives the award after the event.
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

    /// <summary>Adds points to the player's score, gives the awards of the stages that it reaches, and updates the leaderboard.</summary>
    public async Task AddScore(int amount, Promotions.CompleteMinigameResponse response)
    {
        EventAwardsUtils.AddScoreWithStage(this, amount, response, multiStage: false);
        bool hasReachedFirstStage = ScoreWithIterations >= (AwardData.FirstAward?.scorePeriod ?? 0);
        if (!hasReachedFirstStage || !IsActiveLeaderboard)
            return;
        if (!HasLeaderboard)
            await JoinLeaderboard();
        if (HasLeaderboard)
            await TLE.InstanceReadonly.SetScore(Leaderboard!, ScoreWithIterations);
    }

    /// <summary>Adds the player to a leaderboard, whose end is then also the end of the event for the player.</summary>
    /// <remarks>Does nothing if the service doesn't respond. The next points then try it again.</remarks>
    async Task JoinLeaderboard()
    {
        var joined = await TLE.InstanceReadonly.RegisterInLeaderboard(guid!, PlayerTier, GetPlayerInfo(Profile.current!));
        if (joined == null)
            return;
        Leaderboard = joined.Id;
        var run = joined.TLEInstanceProperties!;
        FinishTime = Timestamp.FromDateTime(run.StartTime) + Duration.FromTimeSpan(run.Duration);
    }
}
