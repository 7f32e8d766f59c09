namespace Corvane;

/// <summary>Sells the currency that an event costs, and gives some of it away from time to time.</summary>
public class EventCurrencyShopData : ItemShopData
{
    /// <summary>From one gift to the next.</summary>
    public Duration accumulationDuration;

    public int accumulationCount = 1;
    public EventCurrencyStockExchange exchange = new();

    /// <summary>What is left at the end of the event is exchanged.</summary>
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

public interface IEventWithLifeShopData : IEventWithCost
{
    EventCurrencyShopData CurrencyShopData { get; }
}

/// <summary>The gifts of an event's currency, in one run.</summary>
[SharedSerializable]
public sealed class EventLifeShopProgress
{
    public EventLifeShopProgress()
    {
    }

    /// <param name="noCooldownCount">The first gifts that come without a wait.</param>
    public EventLifeShopProgress(int noCooldownCount)
    {
        this.noCooldownCount = noCooldownCount;
        updated = noCooldownCount >= 1 ? Timestamp.Null : Timestamp.Now;
    }

    /// <summary>Since when the player waits for the next one; null when it is there.</summary>
    public Timestamp updated { get; internal set; }

    public int collectedCount { get; internal set; }

    public int noCooldownCount { get; internal set; }

    public Timestamp AccumulationTime(EventCurrencyShopData data) => updated + data.accumulationDuration;

    public bool CanCollect(EventCurrencyShopData data) => AccumulationTime(data).Passed;

    /// <returns>How much the player gets; nothing before its time.</returns>
    public int Collect(EventCurrencyShopData data)
    {
        if (!CanCollect(data))
            return 0;
        collectedCount++;
        updated = collectedCount < noCooldownCount ? Timestamp.Null : Timestamp.Now;
        return data.accumulationCount;
    }
}

public interface IEventAccumulatableCurrencyProgress : IEventPromoProgress, ITimedPromoProgress
{
    Timestamp AccumulationTime { get; }
    bool CanCollectCurrency { get; }
    void CollectCurrency();
}
