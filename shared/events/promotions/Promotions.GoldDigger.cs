namespace Corvane.Modules;

// The digs.
public sealed partial class Promotions
{
    public sealed class GoldDiggerOpenFieldCellResponse : Response
    {
        public ItemStack[] rewards = [];

        /// <summary>In the pool that it came from.</summary>
        public int simpleRewardIndex;

        /// <summary>The great find was reached.</summary>
        public bool isMainReward;
    }

    /// <summary>Digs a place.</summary>
    public sealed class GoldDiggerOpenFieldCell : Request<GoldDiggerOpenFieldCellResponse>
    {
        public GoldDiggerEventData? eventData;
        public int x;
        public int y;

        protected override void Process(Promotions promotions, GoldDiggerOpenFieldCellResponse response)
        {
            var found = promotions.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).OpenCell(x, y);
            (response.rewards, response.simpleRewardIndex, response.isMainReward) = (found.reward, found.simpleRewardIndex, found.isMainReward);
        }
    }

    public sealed class GoldDiggerActivateNextField : Request
    {
        public GoldDiggerEventData? eventData;

        protected override void Process(Promotions promotions) => promotions.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).ActivateNextField();
    }

    public sealed class GoldDiggerFinalizeResponse : Response
    {
        public ConversionInfo? conversionInfo;
    }

    /// <summary>Ends the event for the player.</summary>
    public sealed class GoldDiggerFinalize : Request<GoldDiggerFinalizeResponse>
    {
        public GoldDiggerEventData? eventData;

        protected override void Process(Promotions promotions, GoldDiggerFinalizeResponse response)
        {
            var running = promotions.GetTimedEventProgress<GoldDiggerEventProgress>(eventData);
            if (!running.NeedFinalize)
                Fail($"Promo {eventData} already finished");
            running.Finalize(response);
        }
    }
}
