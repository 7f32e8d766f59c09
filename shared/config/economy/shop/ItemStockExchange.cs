namespace Corvane;

/// <summary>An amount that is sold in fixed packs.</summary>
public class ItemStockExchange : IStockExchangeInfo
{
    public class Offer
    {
        public Icon icon = new();
        public int amount;

        /// <summary>Currencies only.</summary>
        public ItemStack[] cost = [];
    }

    public Offer[] offers = [];

    /// <summary>Sold for real money beside the offers.</summary>
    public ItemPackageData[] iapOffers = [];

    public Duration accumulationDuration;
    public int limit = int.MaxValue;

    public Duration Accumulation => accumulationDuration;
    public int Limit => limit;
    public bool NeedDaily => false;
    public Offer[] Offers => offers;
    public ItemPackageData[] IAPOffers => iapOffers;

    /// <summary>The price of the pack of exactly that size: packs are neither split nor combined.</summary>
    public int GetCashCost(int amount)
    {
        var offer = Array.Find(offers, offer => offer.amount == amount) ?? throw new ItemNotFoundException("No suitable offer");
        return offer.cost.Sum(stack => stack.currencyType == CurrencyType.Cash ? stack.amount : 0);
    }
}
