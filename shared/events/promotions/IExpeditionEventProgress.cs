namespace Corvane;

/// <summary>Progress of an event that is played on an expedition.</summary>
public interface IExpeditionEventProgress : IMiniEventGuidProgress, IEventPromoProgress
{
    ExpeditionData? Expedition { get; }
}
