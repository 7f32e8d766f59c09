namespace Corvane;

// The player's place on a leaderboard, as analytics events about rounds in timed events contain it.
public sealed partial class AnalyticsEvent
{
    /// <summary>Adds the player's place on the leaderboard. In analytics, the best player has place 1, and a player without a place 0.</summary>
    AnalyticsEvent AddRating(MiniGameLeaderboardData leaderboard) =>
        AddData("rating_place", leaderboard.RatingPlace + 1).AddData("rating_table_id", leaderboard.RatingBucket);

    public sealed class MiniGameLeaderboardData
    {
        /// <summary>The player's place on the leaderboard. Here, the best player has place 0, and a player without a place -1.</summary>
        public int RatingPlace;

        /// <summary>The id of the leaderboard, or null if the player hasn't joined one.</summary>
        public string? RatingBucket;
    }
}
