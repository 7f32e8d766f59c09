namespace Corvane;

/// <summary>The progress of an event that takes place on an expedition.</summary>
public interface IExpeditionEventProgress : IMiniEventGuidProgress, IEventPromoProgress
{
    ExpeditionData Expedition { get; }
}
