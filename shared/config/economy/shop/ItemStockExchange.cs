namespace Corvane;

/// <summary>An amount that is sold in fixed packs.</summary>
public class ItemStockExchange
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
}
