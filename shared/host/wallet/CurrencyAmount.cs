namespace Corvane;

/// <summary>One currency of the wallet.</summary>
public sealed class CurrencyAmount : AccumulatableAmount
{
    public sealed class Array : EnumArray<CurrencyType, CurrencyAmount>;
}
