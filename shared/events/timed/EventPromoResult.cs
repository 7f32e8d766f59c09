namespace Corvane;

/// <summary>How an event ended for the player.</summary>
public class EventPromoResult : PromoResult
{
    /// <summary>None for a run by schedule.</summary>
    public Timestamp embedEventFinishTime { get; internal set; }

    /// <summary>Names the run, which the player can't play again.</summary>
    public string? guid { get; internal set; }

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        if (progress is IEmbedEventProgress { IsEmbed: true })
            embedEventFinishTime = Timestamp.Now;
        guid = (progress as IEventProgressWithSchedule)?.guid;
        base.Init(progress, mode);
    }
}
