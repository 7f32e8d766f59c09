namespace Corvane;

/// <summary>The progress of an action of the running tale. It exists from the moment when the action becomes available.</summary>
/// <remarks>
/// <para>Paid actions have no deadline: they stay available until the player completes them.</para>
/// <para>The player must accept a timed action (<see cref="Flags.Started"/>) before completing it. If the player doesn't complete it, it goes through these
/// states, and keeps the flags of the earlier ones:</para>
/// <para>1. New: <see cref="finishTime"/> is null.</para>
/// <para>2. Running: <see cref="finishTime"/> is the deadline.</para>
/// <para>3. <see cref="Flags.ExtraTime"/>: the deadline has passed, and <see cref="finishTime"/> is the end of the extra time.</para>
/// <para>4. <see cref="Flags.IgnoreExtraTime"/>: the player has seen the action in its extra time, so it can expire before the end of it.</para>
/// <para>5. <see cref="Flags.Expired"/>: <see cref="finishTime"/> is null again, as after completing the action.</para>
/// </remarks>
[SharedSerializable]
public sealed class TaleActionProgress
{
    [Flags]
    public enum Flags
    {
        None = 0,

        /// <summary>The player has accepted the timed action.</summary>
        Started = 1,

        /// <summary>The player has completed the action, or the game has skipped it.</summary>
        /// <remarks>The property <see cref="TaleActionProgress.Completed"/> is also true for expired actions.</remarks>
        Completed = 2,

        /// <summary>The player has received the tale's reward items for the action, or the game has skipped it.</summary>
        Rewarded = 4,

        /// <summary>The player hasn't completed the timed action in time.</summary>
        Expired = 8,

        /// <summary>The timed action was given extra time after its deadline.</summary>
        ExtraTime = 16,

        /// <summary>The player has seen the action during its extra time. It can now expire when the tale's screen closes, even if time is left.</summary>
        IgnoreExtraTime = 32,

        CompletedAndRewarded = Completed | Rewarded,
    }

    /// <summary>The deadline of a timed action, or the end of its extra time. Null if it isn't set yet, or if the action has ended.</summary>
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

    /// <summary>Whether the action has ended. Also true if it has expired, so this doesn't mean that the player has completed it.</summary>
    public bool Completed => HasFlag(Flags.Completed) || Expired;

    public bool Rewarded => HasFlag(Flags.Rewarded);
    public bool Expired => HasFlag(Flags.Expired);
    public bool Started => HasFlag(Flags.Started);
    public bool ExtraTime => HasFlag(Flags.ExtraTime);
    public bool IgnoreExtraTime => HasFlag(Flags.IgnoreExtraTime);

    /// <summary>Whether the player has completed the action, and not received its reward items yet.</summary>
    public bool CanClaimReward => HasFlag(Flags.Completed) && !Rewarded;

    /// <summary>The number of reward items that the action gives, including those for answering its question with yes.</summary>
    public int RewardAmount => actionData.RewardAmount + (choiceResult && actionData is DefaultTaleActionData paid ? paid.ChoiceReward.amount : 0);

    public ItemStack[]? Cost => actionData is DefaultTaleActionData paid ? [paid.Cost] : cost;

    /// <summary>Whether this is a timed action.</summary>
    public bool IsTimepressing => actionData is TimepressTaleActionData;

    /// <summary>Whether the deadline has passed. The action may have got extra time since then.</summary>
    public bool IsLate => CanExpireNow || ExtraTime;

    // Whether a timed action can enter its next state, in the order of the states. The methods in TaleProgress.TimedActions.cs change the state.

    /// <summary>Whether this is a timed action that doesn't have a deadline yet.</summary>
    public bool CanSetExpiration => IsTimepressing && !Completed && finishTime.IsNull;

    /// <summary>Whether the deadline has passed, and the action can get its extra time.</summary>
    public bool CanStartExtraTime => HasDeadline && finishTime.Passed && !ExtraTime;

    /// <summary>Whether the action is in its extra time, and isn't marked as seen yet.</summary>
    public bool CanSetIgnoreExtraTime => HasDeadline && ExtraTime && !IgnoreExtraTime;

    /// <summary>Whether the action can expire, because its time is over or the player has seen it in its extra time.</summary>
    /// <remarks>Also true while <see cref="CanStartExtraTime"/> is. Give the extra time first.</remarks>
    public bool CanExpireNow => HasDeadline && (finishTime.Passed || IgnoreExtraTime);

    bool HasDeadline => IsTimepressing && !Completed && !finishTime.IsNull;

    /// <summary>Creates the progress of an action. For a timed action, also chooses the cost and the time limit.</summary>
    public static TaleActionProgress Create(TaleActionData action)
    {
        var generator = action.owner.timepressGenerator;
        switch (action)
        {
            case LastChanceTaleActionData lastChance:
                return new() { actionData = action, cost = [generator.GenerateCost(lastChance.complexity)], duration = lastChance.duration };
            case TimepressTaleActionData timed:
                var chosen = generator.GenerateTimepressData(timed.complexity, timed.generatorDifficulty);
                return new() { actionData = action, cost = [chosen.actionCost], duration = chosen.actionDuration };
            default:
                return new() { actionData = action };
        }
    }

    public bool HasFlag(Flags wanted) => (flags & wanted) == wanted;

    /// <summary>Marks the action as completed by the player.</summary>
    internal void Complete()
    {
        // The last-chance action is offered again after each completion. But if it was completed in its extra time, it also counts as expired,
        // which prevents that.
        if (IgnoreExtraTime && actionData is LastChanceTaleActionData)
            flags |= Flags.Expired;
        Finish(Flags.Completed);
    }

    /// <summary>Ends the action and clears its deadline.</summary>
    /// <param name="how">The flags to add: whether the action was completed or has expired.</param>
    internal void Finish(Flags how)
    {
        flags |= how;
        finishTime = Timestamp.Null;
    }
}
