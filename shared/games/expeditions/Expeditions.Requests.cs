namespace Corvane.Modules;

// Requests that start and end expeditions. Those for the goals of an expedition are in Expeditions.NodeRequests.cs.
public sealed partial class Expeditions
{
    public sealed class StartExpedition : Request
    {
        public ExpeditionData? id;

        /// <summary>The event to which the expedition belongs. Null for an expedition without an event.</summary>
        public ExpeditionEventData? eventData;

        protected override void Process(Expeditions expeditions)
        {
            if (id is null)
                Fail("The request contains no expedition");
            expeditions.TryStartExpedition(id, GetEnd(id));
        }

        /// <summary>Returns the time at which the expedition will end, or null if it has no end.</summary>
        Timestamp GetEnd(ExpeditionData expedition)
        {
            if (expedition.accessibility == ObjectAccessibility.SpecialEvent)
                return GetEventEnd(expedition);
            return expedition.duration == Duration.Zero ? Timestamp.Null : Timestamp.Now + expedition.duration;
        }

        Timestamp GetEventEnd(ExpeditionData expedition)
        {
            if (eventData is null)
                Fail($"Expedition {id} should be started by special event");
            if (!expedition.Equals(eventData.expedition))
                Fail($"Expedition event {eventData} cannot start expedition {id}");
            var running = Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(eventData);
            if (!running.StartTime.Passed || running.FinishTime.Passed)
                Fail($"Cannot start expedition {id}: event {eventData} is not active");
            return running.FinishTime;
        }
    }

    /// <summary>Ends an expedition whose time is up. Does nothing before that, so that players can't restart it to get its first rewards again.</summary>
    public sealed class CompleteExpedition : Request
    {
        public ExpeditionData? id;

        protected override void Process(Expeditions expeditions)
        {
            if (id is not null && expeditions.progress[id] is { IsOver: true })
                expeditions.TryCompleteExpedition(id);
        }
    }
}
