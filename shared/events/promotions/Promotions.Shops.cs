namespace Corvane.Modules;

// Requests for the shops, free gifts and main rewards of events.
public sealed partial class Promotions
{
    public sealed class EventShopBuyItem : Request<Inventory.RewardsResponse>
    {
        public EventData? data;
        public int itemIndex;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<IEventWithShopProgress>(data);
            if (running.EndTime.Passed)
                Fail($"Event {data} has already done");
            if (itemIndex < 0 || itemIndex >= running.EventShop.GetShopItems().Count())
                Fail($"The shop of event {data} has no item with the index {itemIndex}");
            var offer = running.EventShop.GetShopItem(itemIndex);
            var stack = offer.item.item;
            if (offer.boughtAmount >= offer.item.BuyLimit)
                Fail($"Cannot buy {stack}. Limit for buying item reached");

            var inventory = Inventory.Instance;
            inventory.Spend(offer.cost, running.ShopTransactionInfo);
            inventory.Award(stack.OpenChests(), checkStorage: false, running.ShopTransactionInfo);
            running.EventShop.OnBuyItem(itemIndex);
        }
    }

    /// <summary>Collects the currency that an event regularly gives away for free.</summary>
    public sealed class EventCollectAccumulatedCurrency : Request<Inventory.RewardsResponse>
    {
        public EventData? eventData;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<IEventAccumulatableCurrencyProgress>(eventData);
            if (running.EndTime.Passed)
                Fail($"Event {eventData} has already done");
            if (!running.CanCollectCurrency)
                Fail($"Cannot collect accumulated lifes. eventId={eventData!.itemIdAsString}");
            running.CollectCurrency();
        }
    }

    /// <summary>Buys one of the main rewards of an event.</summary>
    public sealed class EventGetMainReward : Request<Inventory.RewardsResponse>
    {
        public EventData? eventData;
        public int rewardIndex;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<IEventWithMainRewardProgress>(eventData);
            bool isBought = running.TryGetMainReward(rewardIndex, out _);
            if (!isBought)
                Fail("Cannot get main reward");
        }
    }
}
