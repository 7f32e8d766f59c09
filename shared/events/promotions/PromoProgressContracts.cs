namespace Corvane;

/// <summary>A promotion that ends by itself.</summary>
public interface ITimedPromoProgress
{
    Timestamp EndTime { get; }
}

/// <summary>An event that may run without a schedule.</summary>
public interface IEmbedEventProgress
{
    /// <summary>This run is one without a schedule.</summary>
    bool IsEmbed { get; }
}

/// <summary>An event that knows which of its runs it is.</summary>
public interface IEventProgressWithSchedule
{
    string? guid { get; }
}

/// <summary>A bank offer of one run of an event, running or finished.</summary>
public interface IEventBankOffer
{
    string? guid { get; }
}
