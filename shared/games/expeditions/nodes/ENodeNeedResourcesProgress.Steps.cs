namespace Corvane;

// Calculates which of the paid steps are finished by now. Nothing is stored at the moment when a step finishes, but only when the player collects it.
public sealed partial class ENodeNeedResourcesProgress
{
    /// <summary>The number of steps that the player has paid for but not collected yet.</summary>
    public int PaidSteps => finishTime.IsNull ? 0 : craftQueueLength + 1;

    /// <summary>The number of <see cref="PaidSteps"/> that are already finished.</summary>
    public int FinishedSteps
    {
        get
        {
            if (finishTime.IsNull || !finishTime.Passed)
                return 0;
            int duration = StepDuration.value;
            return duration > 0 ? Math.Min(1 + (Timestamp.Now - finishTime).value / duration, PaidSteps) : PaidSteps;
        }
    }

    /// <summary>The time at which the next step is finished, or null if there is no unfinished one.</summary>
    public Timestamp NextFinishTime
    {
        get
        {
            int finished = FinishedSteps;
            return finished < PaidSteps ? finishTime + StepDuration * finished : Timestamp.Null;
        }
    }

    Duration StepDuration => Data.GetStep(progress).duration;
}
