namespace Corvane;

/// <summary>An event that is played on an expedition.</summary>
public class ExpeditionEventData : ScheduledEventData
{
    public ExpeditionData? expedition;

    public override Type ProgressType => typeof(ExpeditionEventPromoProgress);
}

/// <summary>Progress with such an event. It needs the expeditions to be played.</summary>
public abstract class ExpeditionEventPromoProgress : ScheduledEventPromoProgress<ExpeditionEventData>, IExpeditionEventProgress
{
    public ExpeditionData? Expedition => Data.expedition;
}
