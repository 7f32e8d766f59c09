using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

public sealed partial class Expeditions
{
    /// <summary>The base class of requests for a goal of an expedition, such as repairing a bridge. In code, goals are called nodes.</summary>
    /// <remarks>
    /// The first such request starts the goal. Derived classes then advance it, and determine whether it is completed. The response records automatically what
    /// the player receives.
    /// </remarks>
    public abstract class ExpeditionNodeRequest : Request<Inventory.RewardsResponse>
    {
        public ExpeditionNode? node;

        /// <summary>Advances the goal, which has already been started.</summary>
        /// <param name="progress">The goal's progress, which the method changes. If this request has started the goal, it isn't stored yet.</param>
        /// <param name="completed">False at first. If the method sets it to true, the goal is completed, and its progress is no longer needed.</param>
        protected abstract void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed);

        protected override void Process(Expeditions expeditions, Inventory.RewardsResponse response)
        {
            var run = GetRun(expeditions);
            var stored = run.progress[node.fileId];
            var progress = stored ?? Start(run, node);
            bool completed = false;
            DoNodeAction(progress, ref completed);
            // New progress is stored only now, because a goal that is completed at once needs none.
            if (completed)
                Complete(run, node);
            else if (stored is null)
                run.progress[node.fileId] = progress;
        }

        /// <summary>Returns the progress of the goal's expedition. Fails the request if the goal isn't available or is already completed.</summary>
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

        /// <summary>Creates the goal's progress, without storing it. If the goal is a quest, reports its start to analytics.</summary>
        static ExpeditionNodeProgress Start(ExpeditionProgress run, ExpeditionNode node)
        {
            if (node is ENodeQuest quest)
                AnalyticsEvent.ExpeditionQuestStart(
                    quest, run.CountStartedQuests() + 1, Inventory.InstanceReadonly.expeditionEnergy, GetEventDetails(quest.owner)).ServerTrack();
            return ExpeditionNodeProgress.Create(node);
        }

        /// <summary>Marks the goal as completed and deletes its progress. Also reports the goals that are now available to analytics.</summary>
        static void Complete(ExpeditionProgress run, ExpeditionNode node)
        {
            run.RemoveCompletedNode(node);
            foreach (var child in node.Childs)
                if (run.AllParentsCompleted(child))
                    ExpeditionProgress.TrackNodeStart(child);
        }
    }
}
