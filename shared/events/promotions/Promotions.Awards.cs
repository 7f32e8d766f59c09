namespace Corvane.Modules;

// Requests for the final awards of events, and for those of the town week.
public sealed partial class Promotions
{
    public class SummarizeEventResponse : Response
    {
        public ItemStack[]? Awards { get; set; }

        /// <summary>The player's final rank on the leaderboard. The winner has rank 0.</summary>
        public int Rank { get; set; }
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
}
