namespace Corvane.Modules;

// Requests for events in which the player digs in a field.
public sealed partial class Promotions
{
    public sealed class GoldDiggerOpenFieldCellResponse : Response
    {
        public ItemStack[] rewards = [];

        /// <summary>The index of the reward in the pool from which it was drawn.</summary>
        public int simpleRewardIndex;

        /// <summary>Whether <see cref="rewards"/> contains the field's main reward instead of the reward below the cell. The player gets both.</summary>
        public bool isMainReward;
    }

    /// <summary>Digs one cell of the field.</summary>
    public sealed class GoldDiggerOpenFieldCell : Request<GoldDiggerOpenFieldCellResponse>
    {
        public GoldDiggerEventData? eventData;
        public int x;
        public int y;

        protected override void Process(Promotions promotions, GoldDiggerOpenFieldCellResponse response)
        {
            var found = promotions.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).OpenCell(x, y);
            response.rewards = found.reward;
            response.simpleRewardIndex = found.simpleRewardIndex;
            response.isMainReward = found.isMainReward;
        }
    }

    /// <summary>Leaves the current field for the next one. Possible as soon as the player has the field's main reward, except in the last field.</summary>
    public sealed class GoldDiggerActivateNextField : Request
    {
        public GoldDiggerEventData? eventData;

        protected override void Process(Promotions promotions) => promotions.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).ActivateNextField();
    }

    public sealed class GoldDiggerFinalizeResponse : Response
    {
        public ConversionInfo? conversionInfo;
    }

    /// <summary>Exchanges the player's remaining event currencies for rewards after the event. The event can't be completed before this request.</summary>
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
