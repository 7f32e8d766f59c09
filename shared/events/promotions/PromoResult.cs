namespace Corvane;

/// <summary>How a promotion ended for the player.</summary>
[SharedSerializable]
public class PromoResult
{
    public ItemId dataId { get; internal set; }

    public Timestamp completed { get; internal set; }

    public Timestamp startTime { get; internal set; }
}

public class EventPromoResult : PromoResult
{
    /// <summary>None for a run by schedule.</summary>
    public Timestamp embedEventFinishTime { get; internal set; }
}
