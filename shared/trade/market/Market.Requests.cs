/*
 * Lets the player buy an offer or a slot, or refresh the row. Conditions are checked first, then
 * any payment is taken, and the slots change last. Both refreshes end in GenerateOffers, which
 * tells early from due by the time elapsed since `updated`.
 */
namespace Corvane.Modules;

// The requests that buy offers, slots and refreshes.
public sealed partial class Market
{
    public sealed class BuyOffer : Request<Inventory.RewardsResponse>
    {
        public int index;

        protected override void Process(Market module, Inventory.RewardsResponse response)
        {
            var offer = module.slots?.At(index);
            if (offer == null)
                Fail($"No offer in slot {index}");
            var info = new TransactionInfo(TransactionSource.MarketBuy, index);
            bool special = offer.type == MarketGeneratorType.Special;
            Inventory.Instance.Spend(offer.cost, info);
            // Only special offers skip the storage check.
            Inventory.Instance.Award(offer.reward, checkStorage: !special, info);
            if (special)
                AnalyticsEvent.BuyMarketOffer(offer).ServerTrack();
            // The slot stays in the row, empty, so the other offers keep their indexes and a
            // second purchase here fails.
            module.slots![index] = null;
        }
    }

    /// <summary>Buys another slot for offers.</summary>
    public sealed class PurchaseSlot : Request
    {
        protected override void Process(Market module)
        {
            if (module.slots == null)
                Fail("No market");
            // Must precede AddSlot, which lengthens the row: with 8 slots, the transaction records
            // 9, the new slot's number counted from 1.
            Inventory.Instance.SpendCash(module.NextSlotCost,
                new TransactionInfo(TransactionSource.MarketNewSlotPurchase, module.slots.Length + 1));
            module.AddSlot();
        }
    }

    public sealed class UpdateOffers : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Market module)
        {
            if (!module.CanUpdate)
                Fail("Can't update now");
            // After 2.5 intervals, `updated` moves by 2, so the next free refresh is half an
            // interval away.
            module.GenerateOffers();
        }
    }

    /// <summary>Spends diamonds to refresh the market's offers before the next free refresh.</summary>
    public sealed class SpeedupUpdate : SpeedupRequest
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Market module)
        {
            if (module.slots == null)
                Fail("No market");
            if (module.UpdateTime.Passed)
                Fail("Time already passed");
            if (!SharedUtils.TrySpeedup(module.UpdateTime, cash, TransactionSource.MarketSpeedup, SpeedupType.Market))
                Fail("Invalid cash");
            // Runs before the delay is over, so cooldowns shrink by the time skipped and a full
            // period starts now.
            module.GenerateOffers();
        }
    }
}
