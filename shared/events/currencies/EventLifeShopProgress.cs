namespace Corvane;

/// <summary>Tracks the free gifts that a player collects in the currency shop of an event. The shop has one gift at a time.</summary>
[SharedSerializable]
public sealed class EventLifeShopProgress
{
    /// <summary>Creates an empty object, for deserialization.</summary>
    public EventLifeShopProgress()
    {
    }

    /// <param name="noCooldownCount">The number of gifts at the start of the event that are available at once.</param>
    public EventLifeShopProgress(int noCooldownCount)
    {
        this.noCooldownCount = noCooldownCount;
        updated = GetWaitStart();
    }

    /// <summary>The time at which the wait for the gift started, or null if it was available at once.</summary>
    public Timestamp updated { get; internal set; }

    public int collectedCount { get; internal set; }

    public int noCooldownCount { get; internal set; }

    /// <summary>Returns the time from which the gift is available. In the distant past if it was available at once.</summary>
    public Timestamp AccumulationTime(EventCurrencyShopData data) => updated + data.accumulationDuration;

    public bool CanCollect(EventCurrencyShopData data) => AccumulationTime(data).Passed;

    /// <summary>Collects the gift, and starts the wait for the next one. The caller adds the amount to the wallet.</summary>
    /// <returns>The amount of the gift, or 0 if it isn't available yet.</returns>
    public int Collect(EventCurrencyShopData data)
    {
        if (!CanCollect(data))
            return 0;
        collectedCount++;
        updated = GetWaitStart();
        return data.accumulationCount;
    }

    /// <summary>Returns the current time, or null if the next gift is available at once.</summary>
    Timestamp GetWaitStart() => collectedCount < noCooldownCount ? Timestamp.Null : Timestamp.Now;
}
