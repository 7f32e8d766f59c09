namespace Corvane.Modules;

// What players do on the way to their goals.
public sealed partial class Expeditions
{
    public sealed class StartExpedition : Request
    {
        public ExpeditionData? id;

        /// <summary>For an expedition that belongs to an event.</summary>
        public ExpeditionEventData? eventData;

        protected override void Process(Expeditions expeditions)
        {
            if (id is null)
                Fail("No expedition");
            expeditions.TryStartExpedition(id, id.accessibility == ObjectAccessibility.SpecialEvent ? GetEventEnd()
                : id.duration == Duration.Zero ? Timestamp.Null
                : Timestamp.Now + id.duration);
        }

        Timestamp GetEventEnd()
        {
            if (eventData is null)
                Fail($"Expedition {id} should be started by special event");
            if (!id!.Equals(eventData.expedition))
                Fail($"Expedition event {eventData} cannot start expedition {id}");
            var running = Promotions.InstanceReadonly.GetTimedEventProgress<ExpeditionEventPromoProgress>(eventData);
            if (!running.StartTime.Passed || running.FinishTime.Passed)
                Fail($"Cannot start expedition {id}: event {eventData} is not active");
            return running.FinishTime;
        }
    }

    /// <summary>Its time is over. Before that it goes on, or it could be begun anew for its first rewards.</summary>
    public sealed class CompleteExpedition : Request
    {
        public ExpeditionData? id;

        protected override void Process(Expeditions expeditions)
        {
            if (id is not null && expeditions.progress[id] is { IsOver: true })
                expeditions.TryCompleteExpedition(id);
        }
    }

    /// <summary>Something is done for a goal. Its record begins with the first request.</summary>
    public abstract class ExpeditionNodeRequest : Request<Inventory.RewardsResponse>
    {
        public ExpeditionNode? node;

        protected abstract void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed);

        protected override void Process(Expeditions expeditions, Inventory.RewardsResponse response)
        {
            if (node is null)
                Fail("No node");
            if (!expeditions.progress.TryGetValue(node.owner, out var run))
                Fail($"Expedition {(int)node.ItemId} is not active");
            if (run.IsNodeCompleted(node))
                Fail($"Node \"{(int)node.fileId}\" in {(int)node.ItemId} is already completed");
            if (!run.IsNodeUnlocked(node, out var record))
                Fail($"Node \"{(int)node.fileId}\" in {(int)node.ItemId} is not available");
            bool isNew = record is null;
            record ??= Begin(run);

            bool completed = false;
            DoNodeAction(record, ref completed);
            if (completed)
                run.RemoveCompletedNode(node);
            else if (isNew)
                run.progress[node.fileId] = record;
            if (!isNew && !completed)
                return;
            foreach (var child in node.Childs)
                if (run.AllParentsCompleted(child))
                    ExpeditionProgress.TrackNodeStart(child);
        }

        ExpeditionNodeProgress Begin(ExpeditionProgress run)
        {
            if (node is ENodeQuest quest)
                AnalyticsEvent.ExpeditionQuestStart(quest, run.CountStartedQuests() + 1, Inventory.InstanceReadonly.expeditionEnergy, GetEventDetails(quest.owner)).ServerTrack();
            return ExpeditionNodeProgress.Create(node!);
        }
    }

    /// <summary>The player has met it.</summary>
    public sealed class StartNode : ExpeditionNodeRequest
    {
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
        }
    }

    public class CompleteNode : ExpeditionNodeRequest
    {
        /// <remarks>Quests and conditions give all they have at once, so the client's word isn't enough for them.</remarks>
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress.Data is ENodeQuest or ENodeCondition && !progress.Data.CanComplete(progress))
                Fail($"Node \"{(int)progress.Data.fileId}\" in {(int)progress.Data.ItemId} is not done yet");
            Complete(progress, ref completed);
        }

        protected static void Complete(ExpeditionNodeProgress progress, ref bool completed)
        {
            completed = true;
            progress.Complete(ref completed);
            if (!completed)
                return;
            DispatchServerEvent(new ENodeComplete(progress.Data));
            progress.Data.CreateCompleteEvent(progress.startTime).ServerTrack();
        }
    }

    /// <summary>Pays for a step of building or crafting, or takes what is finished.</summary>
    public sealed class CompleteNeedResourcesNode : CompleteNode
    {
        /// <summary>For what isn't finished yet; negative: it is left running.</summary>
        public int cash;

        /// <summary>Takes, instead of paying.</summary>
        public bool needFinishTimer;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeNeedResourcesProgress work)
                return;
            work.UpdateProgress(needFinishTimer, cash);
            Complete(work, ref completed);
        }
    }

    /// <summary>The clouds have set things free.</summary>
    public sealed class UpdateUncoverObjectNode : CompleteNode
    {
        /// <summary>One bit for each thing.</summary>
        public int mask;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeUncoverObjectProgress search)
                return;
            search.UpdateProgress(mask);
            Complete(search, ref completed);
        }
    }
}
