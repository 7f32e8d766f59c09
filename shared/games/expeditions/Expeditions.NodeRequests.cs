namespace Corvane.Modules;

// Requests that start, advance and complete the goals of an expedition, which are the nodes of its graph. Their base class checks whether the goal is
// available, and stores its progress.
public sealed partial class Expeditions
{
    /// <summary>Starts a goal, for example a quest after the scenario that introduces it.</summary>
    public sealed class StartNode : ExpeditionNodeRequest
    {
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            // The base class has already started the goal.
        }
    }

    /// <summary>Completes a goal that is done.</summary>
    public class CompleteNode : ExpeditionNodeRequest
    {
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            var goal = progress.Data;
            // The progress of all other goals decides itself in Complete whether they are done.
            bool mustBeDone = goal is ENodeQuest or ENodeCondition;
            if (mustBeDone && !goal.CanComplete(progress))
                Fail($"Node \"{(int)goal.fileId}\" in {(int)goal.ItemId} is not done yet");
            completed = true;
            progress.Complete(ref completed);
            if (!completed)
                return;
            DispatchServerEvent(new ENodeComplete(goal));
            goal.CreateCompleteEvent(progress.startTime).ServerTrack();
        }
    }

    /// <summary>Pays for the next step of building or crafting, or collects what the finished steps have produced. The last step completes the goal.</summary>
    /// <remarks>Meant only for <see cref="ENodeNeedResources"/>. Other goals are started, but not advanced.</remarks>
    public sealed class CompleteNeedResourcesNode : CompleteNode
    {
        /// <summary>The diamonds that the player pays to finish the running step at once. Negative to let it continue.</summary>
        public int cash;

        /// <summary>Whether to collect what the finished steps have produced, instead of paying for the next step.</summary>
        public bool needFinishTimer;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeNeedResourcesProgress work)
                return;
            work.UpdateProgress(needFinishTimer, cash);
            base.DoNodeAction(work, ref completed);
        }
    }

    /// <summary>Reports that objects on the map are no longer covered by clouds. Completes the goal if these were the last ones that it needed.</summary>
    /// <remarks>Meant only for <see cref="ENodeUncoverObject"/>. Other goals are started, but not advanced.</remarks>
    public sealed class UpdateUncoverObjectNode : CompleteNode
    {
        /// <summary>A bit mask of the uncovered objects, in the order of <see cref="ENodeUncoverObject.targets"/>.</summary>
        public int mask;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeUncoverObjectProgress search)
                return;
            search.UpdateProgress(mask);
            base.DoNodeAction(search, ref completed);
        }
    }
}
