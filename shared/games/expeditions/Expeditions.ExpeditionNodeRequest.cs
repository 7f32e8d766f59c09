using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

public sealed partial class Expeditions
{
    /// <summary>The base class of requests that start, advance or complete a goal of an expedition. Many names call goals nodes.</summary>
    /// <remarks>The first such request starts the goal. The response records automatically what the player receives.</remarks>
    public abstract class ExpeditionNodeRequest : Request<Inventory.RewardsResponse>
    {
        public ExpeditionNode? node;

        /// <summary>Advances the goal, which has already been started.</summary>
        /// <param name="progress">The progress of the goal. If the goal has only just been started, the profile contains it only after this method.</param>
        /// <param name="completed">The caller passes false. Set it to true if the goal is completed.</param>
        protected abstract void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed);

        protected override void Process(Expeditions expeditions, Inventory.RewardsResponse response)
        {
            var run = GetRun(expeditions);
            run.progress.TryGetValue(node.fileId, out var stored);
            var current = stored ?? Start(run, node);
            bool completed = false;
            DoNodeAction(current, ref completed);
            if (completed)
                Finish(run, node);
            else if (stored is null)
                run.progress[node.fileId] = current;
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

        /// <summary>Creates the goal's progress, without storing it. If the goal is a quest, reports its start to analytics.</summary>
        static ExpeditionNodeProgress Start(ExpeditionProgress run, ExpeditionNode goal)
        {
            if (goal is ENodeQuest quest)
                AnalyticsEvent.ExpeditionQuestStart(
                    quest, run.CountStartedQuests() + 1, Inventory.InstanceReadonly.expeditionEnergy, GetEventDetails(quest.owner)).ServerTrack();
            return ExpeditionNodeProgress.Create(goal);
        }

        /// <summary>Marks the goal as completed, and reports the goals that are now available to analytics.</summary>
        static void Finish(ExpeditionProgress run, ExpeditionNode goal)
        {
            run.RemoveCompletedNode(goal);
            foreach (var child in goal.Childs)
                if (run.AllParentsCompleted(child))
                    ExpeditionProgress.TrackNodeStart(child);
        }
    }
}
