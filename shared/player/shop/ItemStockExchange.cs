namespace Corvane;

/// <summary>An amount that is sold in fixed packs.</summary>
public class ItemStockExchange : IStockExchangeInfo, IDataValidate
{
    public class Offer
    {
        public Icon icon = new();
        public int amount;

        /// <summary>Currencies only.</summary>
        public ItemStack[] cost = [];

        /// <summary>None when anything but cash is asked for: such a pack has no cash price.</summary>
        internal int? CashCost => cost.All(stack => stack.currencyType == CurrencyType.Cash) ? cost.Sum(stack => stack.amount) : null;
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
    public int GetCashCost(int amount) =>
        offers.FirstOrDefault(offer => offer.amount == amount && offer.CashCost is not null)?.CashCost
            ?? throw new ItemNotFoundException("No suitable offer");

    /// <summary>Whoever asks for the price of a pack asks for diamonds.</summary>
    public void Validate(Validation.Context context, Validation.Result result)
    {
        foreach (var offer in offers)
            if (offer.cost.Length == 0 || !offer.cost.All(stack => stack.IsCurrency(CurrencyType.Cash)))
                result.LogError($"Набор из {offer.amount} шт. должен стоить алмазы", Validation.Flags.Default);
    }
}
