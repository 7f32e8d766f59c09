/*
 * Sends one analytics event when a round starts and one when it ends. Setup calls TrackStart only
 * if it was given a start response, so a round that was won before a restart sends no start event
 * from here. CompleteGame calls DescribeRound before its request, because the request replaces the
 * level in the profile, and passes the result to TrackFinish, which adds the values that are known
 * only afterwards.
 */
using Corvane.Services;

namespace Corvane.Gui.Games;

// What analytics record about a round of the event.
public sealed partial class BlastEventScreen
{
    void TrackStart(Promotions.StartMinigameResponse start, EventBlastLevel level) => AnalyticsEvent.BlastMiniGamePlayStart(new()
    {
        LevelIndex = start.CurrentLevelIndex,
        LevelItemId = level.data.itemId,
        Step = start.PlayerStage,
        Source = start.LevelDetails ?? "",
        StreakMultiplier = StreakCoeff,
        StartMoves = level.data.movesLimit,
        DetailsJson = AnalyticsBlastEventDetails.CreateStartDetailsJson(EventProgress),
    }).ClientTrack();

    /// <summary>Returns the data of the round for analytics, except for what only the server's response contains.</summary>
    AnalyticsEvent.BlastMiniGameData DescribeRound(EventBlastLevel level) => new()
    {
        LevelIndex = EventProgress.CurrentLevelIndex,
        LevelItemId = level.data.itemId,
        MadeMoves = Session.madeMoves,
        Duration = Session.TimePassed,
        LevelDetails = level.GetComplexityName(),
        StreakMultiplier = StreakCoeff,
        DetailsJson = AnalyticsBlastEventDetails.CreateFinishDetailsJson(
            level, Session.SpentExpendables.Select(spent => (spent.Key, spent.Value)), EventProgress),
    };

    /// <param name="game">The result of <see cref="DescribeRound"/> from before the round was completed.</param>
    void TrackFinish(AnalyticsEvent.BlastMiniGameData game, Promotions.BlastCompleteMinigameResponse response)
    {
        // Read after the request, so StreakCount can differ from the streak behind
        // game.StreakMultiplier, which DescribeRound took earlier.
        var progress = EventProgress;
        game.StreakCount = progress.StreakCount;
        game.CurrentStageCount = progress.CurrentStage;
        game.Result = response.result;
        game.ScoreLevel = response.LevelScore;
        game.ScoreLevelWithStreak = response.LevelScoreWithStreak;
        game.BoughtMoves = response.BoughtMoves;
        game.StartMoves = response.StartMoves;
        game.EndMoves = response.EndMoves;
        // The place is -1 if there is no leaderboard, because null == true is false, or if the
        // lookup finds no rank.
        int ratingPlace = _promo.Leaderboard?.TryGetPlayerRank(Profile.current!.id, out int rank) == true ? rank : -1;
        AnalyticsEvent.BlastMiniGamePlayFinish(
            game, new() { RatingPlace = ratingPlace, RatingBucket = progress.Leaderboard }, progress.ScoreWithIterations).ClientTrack();
    }
}
