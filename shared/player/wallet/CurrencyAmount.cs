namespace Corvane;

/// <summary>The amount of one currency in the wallet.</summary>
public sealed class CurrencyAmount : AccumulatableAmount
{
    // Not saved, because it follows from the amount's index in the wallet's array.
    [NonSerialized] CurrencyType _type = CurrencyType.None;

    public override IStockExchangeInfo? ExchangeInfo => ItemsMap.Instance.Exchange(_type);

    public override ItemStack ItemStackWithAmount(int amount) => ItemStack.Currency(_type, amount);

    /// <summary>The amounts of all currencies in the wallet. Only the numbers are saved, so the indexer adds the currency to each amount.</summary>
    public sealed class Array : EnumArray<CurrencyType, CurrencyAmount>
    {
        public override ref CurrencyAmount this[CurrencyType key]
        {
            get
            {
                ref CurrencyAmount amount = ref base[key];
                amount ??= new();
                amount._type = key;
                return ref amount;
            }
        }
    }
}
