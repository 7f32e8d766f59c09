namespace Corvane.Modules;

// Requests for the shops, free gifts and main rewards of events. A RewardsResponse records automatically what the player receives.
// Other servers know the requests by these member names, so they must stay, even where they differ: data and eventData are the same.
public sealed partial class Promotions
{
    /// <summary>Buys an item in the shop of an event.</summary>
    public sealed class EventShopBuyItem : Request<Inventory.RewardsResponse>
    {
        public EventData? data;
        public int itemIndex;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetBeforeEnd<IEventWithShopProgress>(data);
            var offers = running.EventShop.GetShopItems().ToArray();
            if (itemIndex < 0 || itemIndex >= offers.Length)
                Fail($"The shop of event {data} has no item with the index {itemIndex}");
            var offer = offers[itemIndex];
            var stack = offer.item.item;
            if (offer.boughtAmount >= offer.item.BuyLimit)
                Fail($"Cannot buy {stack}. Limit for buying item reached");

            var inventory = Inventory.Instance;
            inventory.Spend(offer.cost, running.ShopTransactionInfo);
            inventory.Award(stack.OpenChests(), checkStorage: false, running.ShopTransactionInfo);
            running.EventShop.OnBuyItem(itemIndex);
        }
    }

    /// <summary>Collects the currency that an event regularly gives away for free, such as shovels.</summary>
    public sealed class EventCollectAccumulatedCurrency : Request<Inventory.RewardsResponse>
    {
        public EventData? eventData;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetBeforeEnd<IEventAccumulatableCurrencyProgress>(eventData);
            if (!running.CanCollectCurrency)
                Fail($"Cannot collect accumulated lifes. eventId={eventData!.itemIdAsString}");
            running.CollectCurrency();
        }
    }

    /// <summary>Buys one of the main rewards of an event, for a currency that the player has found in the event.</summary>
    /// <remarks>Also possible when the event's time is up, as long as the player still has the currency.</remarks>
    public sealed class EventGetMainReward : Request<Inventory.RewardsResponse>
    {
        public EventData? eventData;

        /// <summary>The index of the reward among <see cref="IEventWithMainRewardProgress.MainRewards"/>.</summary>
        public int rewardIndex;

        protected override void Process(Promotions promotions, Inventory.RewardsResponse response)
        {
            var running = promotions.GetTimedEventProgress<IEventWithMainRewardProgress>(eventData);
            // Takes the price and gives the reward.
            bool isBought = running.TryGetMainReward(rewardIndex, out _);
            if (!isBought)
                Fail("Cannot get main reward");
        }
    }

    /// <summary>Returns the progress of an event that the player has joined. Fails the request if the event's time is up.</summary>
    /// <remarks><see cref="GetTimedEventProgress"/> also returns it after that time, until the event is completed.</remarks>
    T GetBeforeEnd<T>(EventData? data) where T : class, ITimedPromoProgress
    {
        var running = GetTimedEventProgress<T>(data);
        if (running.EndTime.Passed)
            RequestBase.Fail($"Event {data} has already done");
        return running;
    }
}
