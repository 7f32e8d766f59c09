using Corvane.Modules;

namespace Corvane;

/// <summary>What the player has done of an action that is open, or was.</summary>
[SharedSerializable]
public sealed class TaleActionProgress
{
    [Flags]
    public enum Flags
    {
        None = 0,

        /// <summary>The player has taken the timed action on.</summary>
        Started = 1,

        Completed = 2,

        /// <summary>Its share of the tale's reward item was given.</summary>
        Rewarded = 4,

        /// <summary>The time ran out.</summary>
        Expired = 8,

        /// <summary>The player got the one period of grace.</summary>
        ExtraTime = 16,

        /// <summary>The player doesn't want it.</summary>
        IgnoreExtraTime = 32,

        CompletedAndRewarded = Completed | Rewarded,
    }

    /// <summary>Of a timed action whose clock runs.</summary>
    [Deadline] public Timestamp finishTime { get; internal set; }

    public TaleActionData actionData { get; internal set; } = null!;

    /// <summary>How long there is for a timed action.</summary>
    public Duration duration { get; internal set; }

    public Flags flags { get; internal set; }

    /// <summary>So many actions had been opened before.</summary>
    public int i { get; internal set; }

    /// <summary>The player said yes.</summary>
    public bool choiceResult { get; internal set; }

    /// <summary>What was drawn for a timed action.</summary>
    internal ItemStack[]? cost { get; set; }

    /// <summary>Nothing is left to do, whether it was done in time or not.</summary>
    public bool Completed => (flags & (Flags.Completed | Flags.Expired)) != 0;

    public bool Rewarded => HasFlag(Flags.Rewarded);
    public bool Expired => HasFlag(Flags.Expired);
    public bool Started => HasFlag(Flags.Started);
    public bool ExtraTime => HasFlag(Flags.ExtraTime);
    public bool IgnoreExtraTime => HasFlag(Flags.IgnoreExtraTime);

    public bool IsTimepressing => actionData is TimepressTaleActionData;

    public bool CanClaimReward => HasFlag(Flags.Completed) && !Rewarded;

    /// <summary>Its clock hasn't begun to run.</summary>
    public bool CanSetExpiration => IsTimepressing && !Completed && finishTime.IsNull;

    public bool CanExpireNow => IsClockRunning && (IgnoreExtraTime || finishTime.Passed);

    public bool CanStartExtraTime => IsClockRunning && finishTime.Passed && !ExtraTime;

    public bool CanSetIgnoreExtraTime => IsClockRunning && ExtraTime && !IgnoreExtraTime;

    /// <summary>So much of the tale's reward item it brings, with the choice that the player has made.</summary>
    public int RewardAmount => actionData.RewardAmount + (choiceResult && actionData is DefaultTaleActionData paid ? paid.ChoiceReward.amount : 0);

    public ItemStack[]? Cost => actionData is DefaultTaleActionData paid ? [paid.Cost] : cost;

    bool IsClockRunning => IsTimepressing && !Completed && !finishTime.IsNull;

    /// <summary>Opens an action of the running tale. For a timed one it draws what it asks for.</summary>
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

    /// <summary>Ends the action, whose clock stops.</summary>
    internal void Finish(Flags how)
    {
        flags |= how;
        finishTime = Timestamp.Null;
    }
}
