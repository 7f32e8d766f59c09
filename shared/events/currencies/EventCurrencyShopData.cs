namespace Corvane;

/// <summary>A shop that sells the currency needed to play an event, such as shovels, and gives the player free currency at regular intervals.</summary>
public class EventCurrencyShopData : ItemShopData
{
    /// <summary>The time between two free gifts of the event's currency.</summary>
    public Duration accumulationDuration;


    /// <summary>The amount of each gift.</summary>
    public int accumulationCount = 1;

    public EventCurrencyStockExchange exchange = new();

    /// <summary>Whether the remaining currency is exchanged for rewards when the event ends. See <see cref="conversionSettings"/>.</summary>
    public bool useConversion;

    public ConversionOptions conversionSettings = new();

    public override IStockExchangeInfo Exchange => exchange;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (useConversion)
            conversionSettings.Validate(context, result);
    }
}

/// <summary>An event whose currency players can buy, and regularly get for free.</summary>
public interface IEventWithLifeShopData : IEventWithCost
{
    EventCurrencyShopData CurrencyShopData { get; }
}

/// <summary>Tracks how often the player has collected an event's free currency, and when the next gift is available.</summary>
[SharedSerializable]
public sealed class EventLifeShopProgress
{
    public EventLifeShopProgress()
    {
    }

    /// <param name="noCooldownCount">The number of gifts that the player can collect without waiting, before the first cooldown.</param>
    public EventLifeShopProgress(int noCooldownCount)
    {
        this.noCooldownCount = noCooldownCount;
        updated = noCooldownCount >= 1 ? Timestamp.Null : Timestamp.Now;
    }

    /// <summary>The time at which the wait for the next gift started, or null if the player doesn't have to wait.</summary>
    public Timestamp updated { get; internal set; }

    public int collectedCount { get; internal set; }

    public int noCooldownCount { get; internal set; }

    /// <summary>Returns the time of the next gift. If the player doesn't have to wait, it lies in the distant past.</summary>
    public Timestamp AccumulationTime(EventCurrencyShopData data) => updated + data.accumulationDuration;

    public bool CanCollect(EventCurrencyShopData data) => AccumulationTime(data).Passed;

    /// <summary>Counts a gift as collected and starts the wait for the next one. The caller adds the amount to the wallet.</summary>
    /// <returns>The amount of the gift, or 0 if the player still has to wait for it.</returns>
    public int Collect(EventCurrencyShopData data)
    {
        if (!CanCollect(data))
            return 0;
        collectedCount++;
        updated = collectedCount < noCooldownCount ? Timestamp.Null : Timestamp.Now;
        return data.accumulationCount;
    }
}

/// <summary>The progress of an event that regularly gives its currency for free.</summary>
public interface IEventAccumulatableCurrencyProgress : IEventPromoProgress, ITimedPromoProgress
{
    /// <summary>The time of the next gift.</summary>
    Timestamp AccumulationTime { get; }

    bool CanCollectCurrency { get; }

    void CollectCurrency();
}
