namespace Corvane;

/// <summary>A currency that players find and spend during an event, and what happens to it between two runs.</summary>
public class EventCurrencySettings
{
    public SpecialItemData? currencyData;

    /// <summary>Whether the remaining amount of the currency is lost when a new run of the event starts.</summary>
    public bool isResetOnStart;

    /// <summary>Whether the remaining amount is exchanged for rewards when the event ends. See <see cref="conversionOptions"/>.</summary>
    public bool canConvert;

    public ConversionOptions conversionOptions = new();

    public SpecialItemData? CurrencyData => currencyData;
    public bool IsResetOnStart => isResetOnStart;
    public bool CanConvert => canConvert;
    public ConversionOptions? ConversionData => canConvert ? conversionOptions : null;
    public ItemStack CurrencyStack => ItemStack.SpecialItem(currencyData!, 1);
}
