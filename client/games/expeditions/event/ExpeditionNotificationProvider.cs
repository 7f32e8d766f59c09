using Corvane.Events;
using Corvane.Services;

namespace Corvane.Games;

/// <summary>Provides the notifications about an event on an expedition: its start, refilled energy, awards, offers and its end.</summary>
public sealed class ExpeditionNotificationProvider : NotificationProvider
{
    static readonly Lkey Start = ("ExpeditionPush.Start", "The river has washed something ashore. Jeff has untied the boat.");
    static readonly Lkey Energy = ("ExpeditionPush.Energy", "You've had a good rest. Lisa says you may travel on.");
    static readonly Lkey Rewards = ("ExpeditionPush.Rewards", "The journey is over. Your presents are here, and Jeff hasn't sold a single one.");
    static readonly Lkey Offer1 = ("ExpeditionPush.Offer1", "Lisa has packed a basket for the road. The bread is still warm.");
    static readonly Lkey Event2Days = ("ExpeditionPush.2days", "Two days on the river. Jeff now holds the map the right way up.");
    static readonly Lkey Event4Days = ("ExpeditionPush.4days", "Four days on the river. The fish in Jeff's story has grown a metre.");
    static readonly Lkey Offer2 = ("ExpeditionPush.Offer2", "Lisa has packed a larger basket. In case the road is longer.");
    static readonly Lkey Finish = ("ExpeditionPush.Finish", "The journey ends soon. There's time for one more trip.");
    static readonly Lkey EventActive1 = ("ExpeditionPush.EventActive1", "The boat lies where you left it. So does Jeff.");
    static readonly Lkey EventActive2 = ("ExpeditionPush.EventActive2", "Some paths still have no footprints. A heron keeps them free.");

    /// <summary>The minimum time between the moment when the energy is full again and other messages, except those about the start and the awards.</summary>
    public Duration energyNearTime = Duration.Minutes(70);

    /// <summary>The minimum time between a general reminder to continue the event and all other messages of the event.</summary>
    public Duration defaultNearTime = Duration.Hours(1);

    public override IEnumerable<NotificationInfo> Notifications()
    {
        if (PromoSystem.ActiveGameEvents.OfType<ExpeditionEventPromoBehaviour>().FirstOrDefault() is not { Progress: { } progress } journey)
            return [];
        List<NotificationInfo> notifications = [];
        var (now, start, end) = (Timestamp.Now, progress.StartTime, progress.EndTime);
        if (!start.Passed)
            notifications.Add(new(Start, start, ignoreMinimalPeriod: true));
        if (progress.HasAvailableStageAwards)
            notifications.Add(new(Rewards, end, ignoreMinimalPeriod: true));
        if (journey.ActiveExpedition == null)
            return notifications;

        var refilled = Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy].FilledTime;
        if (!refilled.IsNull && refilled >= start && refilled < end)
            notifications.Add(new(Energy, refilled));
        // Messages that would come after the event's end are left out. An event of five days has neither Offer2 nor Finish.
        TryAdd(Offer1, start + Duration.Days(1));
        TryAdd(Event2Days, start + Duration.Days(2));
        TryAdd(Event4Days, start + Duration.Days(4));
        TryAdd(Offer2, start + Duration.Days(7));
        TryAdd(Finish, start + Duration.Days(8));
        // The reminders come last, because they keep a distance from all messages that have already been added.
        TryAdd(EventActive1, now + Duration.Days(1), defaultNearTime);
        TryAdd(EventActive2, now + Duration.Days(3), defaultNearTime);
        return notifications;

        void TryAdd(Lkey message, Timestamp time, Duration distanceToOthers = default)
        {
            bool isTooClose = AreNear(time, refilled, energyNearTime) || notifications.Exists(other => AreNear(other.time, time, distanceToOthers));
            if (time.IsActive && time < end && !isTooClose)
                notifications.Add(new(message, time));
        }
    }
}
