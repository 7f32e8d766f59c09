namespace Corvane;

/// <summary>A currency that is found in an event and spent there.</summary>
public class EventCurrencySettings
{
    public SpecialItemData? currencyData;

    /// <summary>What is left of an earlier run is taken away.</summary>
    public bool isResetOnStart;

    /// <summary>What is left at the end is exchanged.</summary>
    public bool canConvert;

    public ConversionOptions conversionOptions = new();

    public SpecialItemData? CurrencyData => currencyData;
    public bool IsResetOnStart => isResetOnStart;
    public bool CanConvert => canConvert;
    public ConversionOptions? ConversionData => canConvert ? conversionOptions : null;
    public ItemStack CurrencyStack => ItemStack.SpecialItem(currencyData!, 1);
}
