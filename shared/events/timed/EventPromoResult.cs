namespace Corvane;

/// <summary>The result of an event, which the player's profile keeps after the event's end.</summary>
public class EventPromoResult : PromoResult
{
    /// <summary>The time at which a run without a schedule was completed. Null if the run was scheduled.</summary>
    public Timestamp embedEventFinishTime { get; internal set; }

    /// <summary>The id of the run. A player who has completed a run can't start it again.</summary>
    public string? guid { get; internal set; }

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        if (progress is IEmbedEventProgress { IsEmbed: true })
            embedEventFinishTime = Timestamp.Now;
        guid = (progress as IEventProgressWithSchedule)?.guid;
        base.Init(progress, mode);
    }
}
