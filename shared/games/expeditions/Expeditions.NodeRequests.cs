namespace Corvane.Modules;

// Requests that start, advance and complete the goals of an expedition, which many names call nodes. Before DoNodeAction, their base class
// ExpeditionNodeRequest starts the goal if necessary, or refuses the request if the goal isn't available.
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
        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed) => completed = TryComplete(progress);

        /// <summary>Completes the goal and reports that, if the goal is done.</summary>
        /// <returns>False if it isn't. For a quest or a condition, the request fails instead.</returns>
        protected static bool TryComplete(ExpeditionNodeProgress progress)
        {
            var goal = progress.Data;
            // The progress of all other goals checks itself in Complete whether they are done.
            bool mustBeChecked = goal is ENodeQuest or ENodeCondition;
            if (mustBeChecked && !goal.CanComplete(progress))
                Fail($"Node \"{(int)goal.fileId}\" in {(int)goal.ItemId} is not done yet");
            bool isDone = true;
            progress.Complete(ref isDone);
            if (!isDone)
                return false;
            DispatchServerEvent(new ENodeComplete(goal));
            goal.CreateCompleteEvent(progress.startTime).ServerTrack();
            return true;
        }
    }

    /// <summary>Advances an <see cref="ENodeNeedResources"/> goal: pays for a step, or collects what the finished steps have produced.</summary>
    /// <remarks>The last step completes the goal. Goals of other kinds are started, but not advanced.</remarks>
    public sealed class CompleteNeedResourcesNode : CompleteNode
    {
        /// <summary>The <see cref="cash"/> that lets the running step continue.</summary>
        const int NoSpeedup = -1;

        /// <summary>The diamonds that the player pays to finish the running step at once. Negative to let it continue.</summary>
        public int cash;

        /// <summary>Whether to collect what the finished steps have produced, instead of paying for the next step.</summary>
        public bool needFinishTimer;

        /// <summary>Creates a request that pays for the next step.</summary>
        public static CompleteNeedResourcesNode Pay(ENodeNeedResources node) => new() { node = node, cash = NoSpeedup, needFinishTimer = false };

        /// <summary>Creates a request that collects what the finished steps have produced.</summary>
        public static CompleteNeedResourcesNode Collect(ENodeNeedResources node) => new() { node = node, cash = NoSpeedup, needFinishTimer = true };

        /// <summary>Creates a request that finishes the running step for diamonds, and collects what all finished steps have produced.</summary>
        public static CompleteNeedResourcesNode Speedup(ENodeNeedResources node, int price) => new() { node = node, cash = price, needFinishTimer = true };

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeNeedResourcesProgress work)
                return;
            work.UpdateProgress(needFinishTimer, cash);
            completed = TryComplete(work);
        }
    }

    /// <summary>Advances an <see cref="ENodeUncoverObject"/> goal: reports that objects on the map are no longer covered by clouds.</summary>
    /// <remarks>Completes the goal if these were the last objects that it needed. Goals of other kinds are started, but not advanced.</remarks>
    public sealed class UpdateUncoverObjectNode : CompleteNode
    {
        /// <summary>A bit mask of the uncovered objects, in the order of <see cref="ENodeUncoverObject.targets"/>.</summary>
        public int mask;

        protected override void DoNodeAction(ExpeditionNodeProgress progress, ref bool completed)
        {
            if (progress is not ENodeUncoverObjectProgress search)
                return;
            search.UpdateProgress(mask);
            completed = TryComplete(search);
        }
    }
}
