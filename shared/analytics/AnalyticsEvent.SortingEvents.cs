namespace Corvane;

// Analytics events about rounds of the sorting puzzle in timed events. In the names of classes and events, this puzzle is called Blast.
//
// The client fills one of the data classes below when a round starts, and the other when it ends. All kinds of events share the same few names for their
// values, such as "source_extra" and "score_1". So the members of the data classes tell what the values are.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for the start of a round.</summary>
    public static AnalyticsEvent BlastMiniGamePlayStart(BlastMiniGamePlayStartData data) =>
        CreateRound(DetailType.BlastMiniGamePlayStart, data, data.Step, data.Source)
            .AddData("amount", data.StreakMultiplier)
            .AddData("start_moves", data.StartMoves)
            .AddData("details", data.DetailsJson);

    /// <summary>Creates the analytics event for the end of a round.</summary>
    /// <param name="data">The result of the round.</param>
    /// <param name="leaderboard">The player's place on the leaderboard.</param>
    /// <param name="currentScore">The player's total score in the event, including this round.</param>
    public static AnalyticsEvent BlastMiniGamePlayFinish(BlastMiniGameData data, MiniGameLeaderboardData leaderboard, int currentScore) =>
        CreateRound(DetailType.BlastMiniGamePlayFinish, data, data.CurrentStageCount, data.LevelDetails)
            .AddData("result", data.Result)
            .AddData("score_1", data.ScoreLevel)
            .AddData("score_2", data.ScoreLevelWithStreak)
            .AddData("score_3", currentScore)
            .AddData("score_4", data.StreakCount)
            .AddData("amount", data.StreakMultiplier)
            .AddData("bought_moves", data.BoughtMoves)
            .AddData("start_moves", data.StartMoves)
            .AddData("end_moves", data.EndMoves)
            .AddData("made_moves", data.MadeMoves)
            .AddData("duration", data.Duration)
            .AddData("details", data.DetailsJson)
            .AddRating(leaderboard);

    /// <summary>Creates an analytics event with the values that come first at the start and at the end of a round.</summary>
    /// <param name="stage">The number of award stages that the player has reached. The data classes have different names for it.</param>
    /// <param name="difficulty">The difficulty of the level, such as "Easy". The data classes have different names for it, too.</param>
    static AnalyticsEvent CreateRound(DetailType type, BlastMiniGameRoundData round, int stage, string difficulty) => Create(type)
        .AddData("source_extra", round.LevelIndex)
        .AddData("item_id", round.LevelItemId)
        .AddData("step", stage)
        .AddData("source", difficulty);

    /// <summary>The data of a round that is known at its start and at its end.</summary>
    public abstract class BlastMiniGameRoundData
    {
        /// <summary>The number of levels that the player has left behind in this event.</summary>
        public int LevelIndex;

        public ItemId LevelItemId;

        /// <summary>The factor for the points after several victories in a row.</summary>
        public float StreakMultiplier;

        /// <summary>The number of moves with which the round starts.</summary>
        public int StartMoves;

        /// <summary>Further details from <see cref="AnalyticsBlastEventDetails"/>, which has a method for the start and one for the end of a round.</summary>
        public string DetailsJson = "";
    }

    /// <summary>The data of a round that has just started.</summary>
    public sealed class BlastMiniGamePlayStartData : BlastMiniGameRoundData
    {
        /// <summary>The number of award stages that the player has reached.</summary>
        public int Step;

        /// <summary>The difficulty of the level, such as "Easy", from <see cref="EventBlastLevel.GetComplexityName"/>.</summary>
        public string Source = "";
    }

    /// <summary>The data of a round that has ended.</summary>
    public sealed class BlastMiniGameData : BlastMiniGameRoundData
    {
        /// <summary>The same as <see cref="BlastMiniGamePlayStartData.Step"/>, but including the stages that the player has reached with this round.</summary>
        public int CurrentStageCount;

        /// <summary>The difficulty of the level, as in <see cref="BlastMiniGamePlayStartData.Source"/>.</summary>
        public string LevelDetails = "";

        public Modules.Promotions.CompleteMinigame.Result Result;

        /// <summary>The points for the round, without the bonus for several victories in a row.</summary>
        public int ScoreLevel;

        /// <summary>The points for the round, including that bonus.</summary>
        public int ScoreLevelWithStreak;

        /// <summary>The number of victories in a row, including this round.</summary>
        public int StreakCount;

        /// <summary>The number of moves that the player got for continuing the round, without those for rewarded videos.</summary>
        public int BoughtMoves;

        /// <summary>The number of moves that were left at the end.</summary>
        public int EndMoves;

        /// <summary>The number of moves that removed tiles.</summary>
        public int MadeMoves;

        public Duration Duration;
    }
}
