namespace Corvane.Modules;

// Events that are played on an expedition.
public sealed partial class Promotions
{
    /// <summary>Gives the awards of the stages that the score has reached.</summary>
    public sealed class ExpeditionClaimStageReward : Request<Inventory.RewardsResponse>
    {
        public ExpeditionEventData? data;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<ExpeditionEventPromoProgress>(data);
            if (!running.StartTime.Passed)
                Fail($"Event {data} has not started yet");
            EventAwardsUtils.AddStageAward(running, response: null, multiStage: true);
        }
    }

    /// <summary>Gives what an event still owes when it is over. Then it can end.</summary>
    public sealed class ExpeditionFinalize : Request<Inventory.RewardsResponse>
    {
        public ExpeditionEventData? data;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<ExpeditionEventPromoProgress>(data);
            if (!running.NeedFinalize)
                Fail($"Promo {data} already finished");
            running.Finalize(Inventory.Instance);
        }
    }
}
