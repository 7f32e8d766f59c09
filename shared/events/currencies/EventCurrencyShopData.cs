namespace Corvane;

/// <summary>A shop for the currency that players need to play an event, such as shovels.</summary>
/// <remarks>The shop also has free gifts, one at a time. <see cref="EventLifeShopProgress"/> tracks them for each player.</remarks>
public class EventCurrencyShopData : ItemShopData
{
    /// <summary>The time that the player has to wait for the next gift after collecting one.</summary>
    public Duration accumulationDuration;

    /// <summary>The amount of the currency in each gift.</summary>
    public int accumulationCount = 1;

    /// <summary>The packs for sale, the amount of the currency with which players start the event, and its automatic growth.</summary>
    public EventCurrencyStockExchange exchange = new();

    /// <summary>Whether players get rewards for their remaining currency when the event ends.</summary>
    public bool useConversion;

    /// <summary>The rewards for the remaining currency. Ignored unless <see cref="useConversion"/> is set.</summary>
    public ConversionOptions conversionSettings = new();

    public override IStockExchangeInfo Exchange => exchange;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (useConversion)
            conversionSettings.Validate(context, result);
    }
}
