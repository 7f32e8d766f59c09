namespace Corvane;

/// <summary>One currency of the wallet.</summary>
public sealed class CurrencyAmount : AccumulatableAmount
{
    // Known from the place in the wallet's array, so it isn't stored.
    [NonSerialized] CurrencyType _type = CurrencyType.None;

    public override IStockExchangeInfo? ExchangeInfo => ItemsMap.Instance.Exchange(_type);

    public override ItemStack ItemStackWithAmount(int amount) => ItemStack.Currency(_type, amount);

    /// <summary>The wallet's amounts, each of which learns its currency as it is read.</summary>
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
