namespace Corvane.Modules;

// The games of an event.
public sealed partial class Promotions
{
    public class StartMinigameResponse : Response
    {
        public bool LastGameWon;
        public int Seed;
        public int CurrentLevelIndex;
        public int PlayerStage;

        /// <summary>To be passed on when the game ends.</summary>
        public bool CanRestoreExtraLife;

        public string? LevelDetails;
    }

    public class CompleteMinigameResponse : Response
    {
        public int LastScore;
        public int CurrentScore;
        public int LevelScore;
        public int LevelScoreWithStreak;

        /// <summary>What was given; none when no stage was reached.</summary>
        public ItemStack[]? Awards { get; set; }

        /// <summary>What could have been in the chests.</summary>
        public ItemStack[]? PossibleAwards { get; set; }

        /// <summary>The awards as they are announced, with the chests closed.</summary>
        public ItemStack[]? RawAwards { get; set; }

        /// <summary>The same again, for each of the stages that were completed.</summary>
        public StageAwards[]? Stages { get; set; }

        /// <summary>As if only that stage had been completed.</summary>
        public CompleteMinigameResponse ForStage(int index)
        {
            var stage = new CompleteMinigameResponse { LastScore = LastScore, CurrentScore = CurrentScore, LevelScore = LevelScore, LevelScoreWithStreak = LevelScoreWithStreak };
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

    /// <summary>What the end of a stage gave.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StageAwards
    {
        /// <summary>As it was announced, with the chests closed.</summary>
        public ItemStack[] raw = [];

        public ItemStack[] awards = [];

        internal static StageAwards Open(ItemStack[] raw) => new() { raw = raw, awards = [.. raw.SelectMany(stack => stack.OpenChests())] };
    }

    public class SummarizeEventResponse : Response
    {
        public ItemStack[]? Awards { get; set; }

        /// <summary>The winner's is 0.</summary>
        public int Rank { get; set; }
    }

    /// <summary>Spends a life on a game.</summary>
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

    /// <summary>Goes on with a game that was lost, for free or at the price that the player was shown.</summary>
    public sealed class SkipFailRequest : Request
    {
        public EventData? data;

        /// <summary>Of the level.</summary>
        public int passedPercentage;

        /// <summary>Continuations of this game that were paid.</summary>
        public int count;

        protected override void Process(Promotions promotions) =>
            promotions.GetTimedEventProgress<TLEEventPromoProgress>(data).SkipFail(passedPercentage, count);
    }

    /// <summary>Ends a game whose score the client has counted.</summary>
    public sealed class CompleteMinigame : AsyncRequest<CompleteMinigameResponse>
    {
        public Result result;
        public EventData? data;
        public int score;

        /// <summary>As the start of the game said.</summary>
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
                Fail($"The score of {data} is counted on its board");
            if (running.TriesCount == 0)
                Fail("No level");
            if (score < 0)
                Fail($"Negative score {score}");
            if (levelIndex < 0)
                Fail($"Negative level {levelIndex}");

            await FinishMinigame(running, score, levelIndex, result, canRestoreExtraLife, response);
        }
    }

    /// <summary>Gives what an event still owes when it is over. Then it can end.</summary>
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

    /// <summary>Gives what the player has reached in the town week so far.</summary>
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
