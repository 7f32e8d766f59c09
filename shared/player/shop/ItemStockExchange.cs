namespace Corvane;

/// <summary>Sells a currency in packs of fixed sizes.</summary>
public class ItemStockExchange : IStockExchangeInfo, IDataValidate
{
    public class Offer
    {
        public Icon icon = new();
        public int amount;

        /// <summary>The price of the pack, which must be in diamonds.</summary>
        public ItemStack[] cost = [];

        /// <summary>The price in diamonds, or null if the configuration wrongly contains another currency.</summary>
        internal int? CashCost => cost.All(stack => stack.currencyType == CurrencyType.Cash) ? cost.Sum(stack => stack.amount) : null;
    }

    public Offer[] offers = [];

    /// <summary>The packs that are sold for real money instead of diamonds.</summary>
    public ItemPackageData[] iapOffers = [];

    public Duration accumulationDuration;
    public int limit = int.MaxValue;

    public Duration Accumulation => accumulationDuration;
    public int Limit => limit;
    public bool NeedDaily => false;
    public Offer[] Offers => offers;
    public ItemPackageData[] IAPOffers => iapOffers;

    /// <summary>Returns the price of the pack with exactly this amount. Packs can't be split or combined.</summary>
    public int GetCashCost(int amount) =>
        offers.FirstOrDefault(offer => offer.amount == amount && offer.CashCost is not null)?.CashCost
            ?? throw new ItemNotFoundException("No suitable offer");

    /// <summary>Checks that every pack costs diamonds, because <see cref="GetCashCost"/> returns only such prices.</summary>
    public void Validate(Validation.Context context, Validation.Result result)
    {
        foreach (var offer in offers)
            if (offer.cost.Length == 0 || !offer.cost.All(stack => stack.IsCurrency(CurrencyType.Cash)))
                result.LogError($"Набор из {offer.amount} шт. должен стоить алмазы", Validation.Flags.Default);
    }
}
