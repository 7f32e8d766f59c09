using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Requests that start, advance and complete the goals of an expedition, which are the nodes of its graph.
public sealed partial class Expeditions
{
    /// <summary>The base class of requests that start, advance or complete a goal of an expedition.</summary>
    /// <remarks>
    /// The first such request creates the goal's progress in the profile. The response records automatically what the player receives.
    /// </remarks>
    public abstract class ExpeditionNodeRequest : Request<Inventory.RewardsResponse>
    {
        public ExpeditionNode? node;

        /// <summary>Advances the goal.</summary>
        /// <param name="progress">The progress of the goal. It isn't stored yet if this is the goal's first request.</param>
        /// <param name="completed">The caller passes false. Set it to true if the goal is completed.</param>
        protected abstract void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed);

        protected override void Process(Expeditions expeditions, Inventory.RewardsResponse response)
        {
            var run = GetRun(expeditions);
            run.progress.TryGetValue(node.fileId, out var record);
            bool isNew = record is null;
            record ??= Start(run);
            bool completed = false;
            DoNodeAction(record, ref completed);
            if (completed)
                Finish(run);
            else if (isNew)
                run.progress[node.fileId] = record;
        }

        /// <summary>Returns the expedition's progress. Fails the request if the goal isn't available or is already completed.</summary>
        [MemberNotNull(nameof(node))]
        ExpeditionProgress GetRun(Expeditions expeditions)
        {
            if (node is null)
                Fail("The request contains no goal");
            if (!expeditions.progress.TryGetValue(node.owner, out var run))
                Fail($"Expedition {(int)node.ItemId} is not active");
            if (run.IsNodeCompleted(node))
                Fail($"Node \"{(int)node.fileId}\" in {(int)node.ItemId} is already completed");
            if (!run.IsNodeUnlocked(node, out _))
                Fail($"Node \"{(int)node.fileId}\" in {(int)node.ItemId} is not available");
            return run;
        }

        /// <summary>Creates the goal's progress. If the goal is a quest, reports its start to analytics.</summary>
        ExpeditionNodeProgress Start(ExpeditionProgress run)
        {
            if (node is ENodeQuest quest)
                AnalyticsEvent.ExpeditionQuestStart(
                    quest, run.CountStartedQuests() + 1, Inventory.InstanceReadonly.expeditionEnergy, GetEventDetails(quest.owner)).ServerTrack();
            return ExpeditionNodeProgress.Create(node!);
        }

        /// <summary>Marks the goal as completed, and reports the goals that are now available to analytics.</summary>
        void Finish(ExpeditionProgress run)
        {
            run.RemoveCompletedNode(node!);
            foreach (var child in node!.Childs)
                if (run.AllParentsCompleted(child))
                    ExpeditionProgress.TrackNodeStart(child);
        }
    }

    /// <summary>Starts a goal, for example a quest after the scenario that introduces it.</summary>
    public sealed class StartNode : ExpeditionNodeRequest
    {
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
        }
    }

    public class CompleteNode : ExpeditionNodeRequest
    {
        /// <summary>Completes the goal. Fails if the goal is an unfinished quest or an unfinished <see cref="ENodeCondition"/>.</summary>
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            bool mustBeDone = progress.Data is ENodeQuest or ENodeCondition;
            if (mustBeDone && !progress.Data.CanComplete(progress))
                Fail($"Node \"{(int)progress.Data.fileId}\" in {(int)progress.Data.ItemId} is not done yet");
            completed = Complete(progress);
        }

        /// <summary>Completes the goal, unless its progress decides that it isn't done yet.</summary>
        /// <returns>Whether the goal is completed.</returns>
        protected static bool Complete(ExpeditionNodeProgress progress)
        {
            bool completed = true;
            progress.Complete(ref completed);
            if (!completed)
                return false;
            DispatchServerEvent(new ENodeComplete(progress.Data));
            progress.Data.CreateCompleteEvent(progress.startTime).ServerTrack();
            return true;
        }
    }

    /// <summary>Pays for the next step of building or crafting, or collects what the finished steps have produced.</summary>
    public sealed class CompleteNeedResourcesNode : CompleteNode
    {
        /// <summary>The diamonds that the player pays to finish the running step at once. Negative to let it continue.</summary>
        public int cash;

        /// <summary>Whether to collect what the finished steps have produced, instead of paying for the next step.</summary>
        public bool needFinishTimer;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            // The client never sends this request for a goal of another kind. That would only start the goal, like StartNode.
            if (progress is not ENodeNeedResourcesProgress work)
                return;
            work.UpdateProgress(needFinishTimer, cash);
            completed = Complete(work);
        }
    }

    /// <summary>Reports that objects on the map are no longer covered by clouds.</summary>
    public sealed class UpdateUncoverObjectNode : CompleteNode
    {
        /// <summary>A bit mask of the uncovered objects, in the order of <see cref="ENodeUncoverObject.targets"/>.</summary>
        public int mask;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            // The client never sends this request for a goal of another kind, either.
            if (progress is not ENodeUncoverObjectProgress search)
                return;
            search.UpdateProgress(mask);
            completed = Complete(search);
        }
    }
}
