/*
 * Computes the icon's state from the event's behaviour on each request. With a two-hour
 * announcement and a start at 12:00, the countdown runs from 10:00 to 12:00, and otherwise follows
 * the behaviour's own range.
 */
namespace Corvane.Events;

/// <summary>Provides the main screen's icon for a scheduled event.</summary>
sealed class EventPromoIconMediator<T, TProgress>(ScheduledEventPromoBehavior<T, TProgress> behaviour) : IPromoIconMediator
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
    public PromoBehaviour Behaviour => behaviour;
    public PromoData Config => behaviour.Data;
    public ItemId TargetItemId => behaviour.Data.itemId;

    /// <summary>The time range of the icon's countdown.</summary>
    public TimeRange? TimeRange => behaviour is { IsAnnounceTime: true, Data: var data }
        ? new(data.NearestSchedule.startTime - data.AnnounceDuration, data.NearestSchedule.startTime)
        : behaviour.TimeRange;

    /// <summary>
    /// A range that has passed gives a null Until, so the icon hides its countdown.
    /// </summary>
    public PromoIconState GetState() =>
        new(Config.icon.guid, Until: TimeRange is { passed: false } range ? range.end : null, HasNews: behaviour.NeedShowIconNotify);

    public Task Click() => behaviour.ShowScreen();
}
