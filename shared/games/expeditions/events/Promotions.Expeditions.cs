namespace Corvane.Modules;

// Requests for events that take place on an expedition.
public sealed partial class Promotions
{
    /// <summary>Gives the awards of all stages that the player has reached since awards were last given.</summary>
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

    /// <summary>Ends the expedition of an event whose time is up, and gives the remaining awards. Needed before the event can be completed.</summary>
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
