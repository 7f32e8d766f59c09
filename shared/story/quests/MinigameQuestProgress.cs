using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of a season's quest to win games or points in an event.</summary>
public sealed class MinigameQuestProgress : QuestProgress
{
    /// <summary>The id of the event's run. If the quest isn't done when this run ends, it can't be completed any more.</summary>
    public string? promoEventGuid { get; internal set; }

    /// <summary>Whether the quest can't be completed any more, because its event has ended.</summary>
    public bool IsLost => !CanComplete && !IsEventRunning;

    bool IsEventRunning =>
        Promotions.InstanceReadonly.progress.Values.OfType<TLEEventPromoProgress>().Any(race => race.guid == promoEventGuid);
}
