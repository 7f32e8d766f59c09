namespace Corvane.Modules;

// Requests that start, continue and end a game of an event. The event's progress contains the rules.
public sealed partial class Promotions
{
    /// <summary>What the client needs to know about the game that begins.</summary>
    public class StartMinigameResponse : Response
    {
        /// <summary>Whether the player has won the previous game, so that a victory in this one brings more points.</summary>
        public bool LastGameWon;

        /// <summary>The seed for the course of a river race. Other games don't use it.</summary>
        public int Seed;

        /// <summary>The index of the level to play.</summary>
        public int CurrentLevelIndex;

        /// <summary>The number of award stages that the player has reached in the current round. The course of a river race can depend on it.</summary>
        public int PlayerStage;

        /// <summary>Whether the game began with more than the maximum number of lives. If so, a victory always returns the life that it cost.</summary>
        /// <remarks>The client sends this value back when the game ends.</remarks>
        public bool CanRestoreExtraLife;

        /// <summary>The difficulty of the tile puzzle's level, for analytics. Null for other games.</summary>
        public string? LevelDetails;
    }

    /// <summary>Starts a game of an event. This costs a life.</summary>
    public sealed class StartMinigame : Request<StartMinigameResponse>
    {
        public EventData? data;

        protected override void Process(Promotions promotions, StartMinigameResponse response)
        {
            var running = promotions.GetTimedEventProgress<TLEEventPromoProgress>(data);
            if (running.EndTime.Passed)
                Fail($"Event {data} has already done");
            running.StartMinigame(response);
        }
    }

    /// <summary>Continues a lost game, for free or for the price that the player has seen.</summary>
    public sealed class SkipFailRequest : Request
    {
        public EventData? data;

        /// <summary>The part of the level that the player has completed, in percent. Used only for analytics.</summary>
        public int passedPercentage;

        /// <summary>The index of the price that the player has seen, in <see cref="TLEEventData.redeemData"/>.</summary>
        public int count;

        protected override void Process(Promotions promotions) =>
            promotions.GetTimedEventProgress<TLEEventPromoProgress>(data).SkipFail(passedPercentage, count);
    }

    /// <summary>Ends a game whose score was counted by the client, such as a river race.</summary>
    public sealed class CompleteMinigame : AsyncRequest<CompleteMinigameResponse>
    {
        public Result result;
        public EventData? data;

        /// <summary>The points that the player has reached in the game, without the bonus for several victories in a row.</summary>
        public int score;

        /// <summary>Whether a victory returns the life that the game has cost, even to players with the maximum number of lives.</summary>
        /// <remarks>The client received this value in <see cref="StartMinigameResponse.CanRestoreExtraLife"/> when the game started.</remarks>
        public bool canRestoreExtraLife;

        /// <summary>The index of the level that was played. A victory leads to the level after it.</summary>
        public int levelIndex;

        public enum Result
        {
            Failed = 0,
            Win = 1,
            Quit = 2,
        }

        protected override async Task Process(Promotions promotions, CompleteMinigameResponse response)
        {
            var running = promotions.GetTimedEventProgress<TLEEventPromoProgress>(data);
            if (!running.StartTime.Passed)
                Fail($"Event {data} has not started yet");
            if (running is BlastEventPromoProgress)
                Fail($"The client can't set the score of {data}, because the server counts it");
            if (running.TriesCount == 0)
                Fail("No level");
            if (score < 0)
                Fail($"The score {score} is negative");
            if (levelIndex < 0)
                Fail($"The level index {levelIndex} is negative");

            await running.FinishMinigame(score, levelIndex, result, canRestoreExtraLife, response);
        }
    }
}
