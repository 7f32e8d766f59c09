namespace Corvane.Modules;

// Requests for the games of an event.
public sealed partial class Promotions
{
    public class StartMinigameResponse : Response
    {
        public bool LastGameWon;
        public int Seed;
        public int CurrentLevelIndex;
        public int PlayerStage;

        /// <summary>Whether the game began with more than the maximum number of lives. If so, a victory always returns the life that it cost.</summary>
        /// <remarks>The client sends this value back when the game ends.</remarks>
        public bool CanRestoreExtraLife;

        public string? LevelDetails;
    }

    public class CompleteMinigameResponse : Response
    {
        public int LastScore;
        public int CurrentScore;
        public int LevelScore;
        public int LevelScoreWithStreak;

        /// <summary>The awards that the player has received, with the contents of opened chests. Null if no stage was completed.</summary>
        public ItemStack[]? Awards { get; set; }

        /// <summary>The awards, with each chest replaced by everything that it could have contained.</summary>
        public ItemStack[]? PossibleAwards { get; set; }

        /// <summary>The awards that the player has received, with unopened chests instead of their contents.</summary>
        public ItemStack[]? RawAwards { get; set; }

        /// <summary>The awards, separately for each stage that was completed.</summary>
        public StageAwards[]? Stages { get; set; }

        /// <summary>Returns a copy of this response that contains only one of the completed stages.</summary>
        public CompleteMinigameResponse ForStage(int index)
        {
            var stage = new CompleteMinigameResponse
            {
                LastScore = LastScore,
                CurrentScore = CurrentScore,
                LevelScore = LevelScore,
                LevelScoreWithStreak = LevelScoreWithStreak
            };
            stage.Add([Stages![index]]);
            return stage;
        }

        internal void Add(StageAwards[] stages)
        {
            Stages = [.. Stages ?? [], .. stages];
            RawAwards = [.. Stages.SelectMany(stage => stage.raw)];
            Awards = [.. Stages.SelectMany(stage => stage.awards)];
            PossibleAwards = [.. RawAwards.SelectMany(GetPossible)];
        }

        static IEnumerable<ItemStack> GetPossible(ItemStack stack) =>
            stack.stackType == StackType.DropTable ? stack.dropTable.PossibleReward : [stack];
    }

    /// <summary>The awards that the player has received for completing one stage.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StageAwards
    {
        /// <inheritdoc cref="CompleteMinigameResponse.RawAwards"/>
        public ItemStack[] raw = [];

        public ItemStack[] awards = [];

        internal static StageAwards Open(ItemStack[] raw) => new() { raw = raw, awards = [.. raw.SelectMany(stack => stack.OpenChests())] };
    }

    public class SummarizeEventResponse : Response
    {
        public ItemStack[]? Awards { get; set; }

        /// <summary>The player's final rank on the leaderboard. The winner has rank 0.</summary>
        public int Rank { get; set; }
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
        public int score;

        /// <summary>Whether a victory returns the life that the game has cost, even to players with the maximum number of lives.</summary>
        /// <remarks>The client received this value in <see cref="StartMinigameResponse.CanRestoreExtraLife"/> when the game started.</remarks>
        public bool canRestoreExtraLife;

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

            await FinishMinigame(running, score, levelIndex, result, canRestoreExtraLife, response);
        }
    }

    /// <summary>Gives the final awards of an event whose time is up, so that the event can be completed.</summary>
    public sealed class SummarizeEvent : AsyncRequest<SummarizeEventResponse>
    {
        public EventData? data;

        protected override async Task Process(Promotions promotions, SummarizeEventResponse response)
        {
            if (promotions.GetRunning(data) is not ISummarizedProgress running)
                return;
            if (!running.NeedSummarize)
                Fail($"Promo {data} already summed up");
            await running.Summarize(response);
        }
    }

    /// <summary>Gives the awards that the player has earned in the town week but not received yet.</summary>
    public sealed class SummarizeCoreEventAwards : Request
    {
        protected override void Process(Promotions promotions)
        {
            if (promotions.progress.Values.OfType<CoreEventPromoProgress>().FirstOrDefault() is not { } running)
                return;
            running.ApplyArticleAward();
            running.ApplyGlobalAwards();
        }
    }

    static async Task FinishMinigame(TLEEventPromoProgress running, int score, int levelIndex, CompleteMinigame.Result result, bool canRestoreExtraLife,
        CompleteMinigameResponse response)
    {
        int tries = running.TriesCount, before = running.ScoreWithIterations;
        await running.FinishMinigame(score, levelIndex, result, canRestoreExtraLife, response);
        DispatchServerEvent(new MinigameCompleted(running.ScoreWithIterations - before, tries == 1, result == CompleteMinigame.Result.Win));
    }
}
