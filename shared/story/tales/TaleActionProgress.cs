using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an action of the running tale. It exists from the moment when the action becomes available.</summary>
[SharedSerializable]
public sealed class TaleActionProgress
{
    [Flags]
    public enum Flags
    {
        None = 0,

        /// <summary>The player has accepted the timed action.</summary>
        Started = 1,

        Completed = 2,

        /// <summary>The player has received the tale's reward items for the action.</summary>
        Rewarded = 4,

        /// <summary>The player hasn't completed the timed action before its deadline.</summary>
        Expired = 8,

        /// <summary>The timed action was given extra time after its deadline. This happens only once.</summary>
        ExtraTime = 16,

        /// <summary>The player has seen the action during its extra time. It can now expire when the tale's screen closes, even if time is left.</summary>
        IgnoreExtraTime = 32,

        CompletedAndRewarded = Completed | Rewarded,
    }

    /// <summary>The deadline of a timed action. Null if it isn't set yet, or if the action has ended.</summary>
    [Deadline] public Timestamp finishTime { get; internal set; }

    public TaleActionData actionData { get; internal set; } = null!;

    /// <summary>The time limit of a timed action.</summary>
    public Duration duration { get; internal set; }

    public Flags flags { get; internal set; }

    /// <summary>The number of actions that had become available before this one.</summary>
    public int i { get; internal set; }

    /// <summary>Whether the player has answered the action's question with yes.</summary>
    public bool choiceResult { get; internal set; }

    /// <summary>The cost of a timed action, which was chosen at random. Null for other actions.</summary>
    internal ItemStack[]? cost { get; set; }

    /// <summary>Whether the action was completed or has expired.</summary>
    public bool Completed => (flags & (Flags.Completed | Flags.Expired)) != 0;

    public bool Rewarded => HasFlag(Flags.Rewarded);
    public bool Expired => HasFlag(Flags.Expired);
    public bool Started => HasFlag(Flags.Started);
    public bool ExtraTime => HasFlag(Flags.ExtraTime);
    public bool IgnoreExtraTime => HasFlag(Flags.IgnoreExtraTime);

    public bool IsTimepressing => actionData is TimepressTaleActionData;

    public bool CanClaimReward => HasFlag(Flags.Completed) && !Rewarded;

    /// <summary>Whether this is a timed action that doesn't have a deadline yet.</summary>
    public bool CanSetExpiration => IsTimepressing && !Completed && finishTime.IsNull;

    public bool CanExpireNow => IsClockRunning && (IgnoreExtraTime || finishTime.Passed);

    public bool CanStartExtraTime => IsClockRunning && finishTime.Passed && !ExtraTime;

    public bool CanSetIgnoreExtraTime => IsClockRunning && ExtraTime && !IgnoreExtraTime;

    /// <summary>The number of reward items that the action gives, including those for answering its question with yes.</summary>
    public int RewardAmount => actionData.RewardAmount + (choiceResult && actionData is DefaultTaleActionData paid ? paid.ChoiceReward.amount : 0);

    public ItemStack[]? Cost => actionData is DefaultTaleActionData paid ? [paid.Cost] : cost;

    bool IsClockRunning => IsTimepressing && !Completed && !finishTime.IsNull;

    /// <summary>Creates the progress of an action of the running tale. For a timed action, also chooses the cost and the time limit.</summary>
    public static TaleActionProgress Create(TaleActionData action)
    {
        var record = new TaleActionProgress { actionData = action };
        if (action is not TimepressTaleActionData timed)
            return record;
        var generator = Tales.InstanceReadonly.progress!.id.timepressGenerator;
        if (timed is LastChanceTaleActionData lastChance)
        {
            record.cost = [generator.GenerateCost(timed.complexity)];
            record.duration = lastChance.duration;
        }
        else
        {
            var drawn = generator.GenerateTimepressData(timed.complexity, timed.generatorDifficulty);
            record.cost = [drawn.actionCost];
            record.duration = drawn.actionDuration;
        }
        return record;
    }

    public bool HasFlag(Flags wanted) => (flags & wanted) == wanted;

    /// <summary>Marks the action as completed.</summary>
    internal void Complete()
    {
        // The last-chance action is offered again after each completion. But if it was completed in its extra time, it also counts as expired,
        // which prevents that.
        if (IgnoreExtraTime && actionData is LastChanceTaleActionData)
            flags |= Flags.Expired;
        Finish(Flags.Completed);
    }

    /// <summary>Marks the action as completed or expired, and clears its deadline.</summary>
    internal void Finish(Flags how)
    {
        flags |= how;
        finishTime = Timestamp.Null;
    }
}
