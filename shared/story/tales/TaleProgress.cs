using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the running tale: its actions, and the reward items and chests that they have brought.</summary>
/// <remarks>
/// <para>There are three kinds of actions:</para>
/// <para>Paid ones (<see cref="DefaultTaleActionData"/>) have no time limit. The tale ends when the player has completed all of them.</para>
/// <para>Timed ones (<see cref="TimepressTaleActionData"/>) give additional reward items, and expire if the player doesn't complete them in time.</para>
/// <para>The last-chance action (<see cref="LastChanceTaleActionData"/>) is a timed one for players who would otherwise miss the last chest.</para>
/// <para>An action is finished if it was completed or has expired. Then the actions that depend on it, its children, can become available.</para>
/// </remarks>
[SharedSerializable]
public sealed partial class TaleProgress
{
    /// <summary>The running tale. Profiles contain only its id.</summary>
    public TaleData id { get; internal set; } = null!;

    /// <summary>The number of chests that the player has received for the tale's progress.</summary>
    public int rewards { get; internal set; }

    /// <summary>The deadline of the last-chance action, which the player can repeat until then.</summary>
    [Deadline] public Timestamp lastChanceFinishTime { get; internal set; }

    /// <summary>All actions that are available or finished, by their ids.</summary>
    public FileIdCollection<TaleActionProgress> actions { get; internal set; } = new();

    IEnumerable<TaleActionProgress> FinishedActions => actions.Values.Where(action => action.Completed); // Also true for expired actions.

    IEnumerable<DefaultTaleActionData> PaidActionsLeft => id.DefaultActions.Where(action => !IsFinished(action));

    /// <summary>The number of finished actions of all kinds.</summary>
    public int CompletedCount => FinishedActions.Count();

    /// <summary>Whether a timed action has expired, so that the player has missed its reward. The last-chance action doesn't count.</summary>
    public bool AnyMissedReward => FinishedActions.Any(action => action.Expired && action.actionData is not LastChanceTaleActionData);

    /// <summary>Whether the player has completed an action that includes a yes-or-no question.</summary>
    public bool AnyChoiceCompleted => FinishedActions.Any(action => action.actionData is DefaultTaleActionData { choiceEnabled: true });

    /// <summary>Whether all paid actions are completed.</summary>
    public bool CanComplete => !PaidActionsLeft.Any();

    /// <summary>Whether exactly one paid action is left.</summary>
    public bool LastDefaultActionLeft => PaidActionsLeft.Count() == 1;

    public bool IsFinished(TaleActionData action) => actions[action.fileId] is { Completed: true };

    /// <summary>Returns whether all parent actions are finished.</summary>
    public bool IsUnlocked(TaleActionData action) => action.ParentActions.All(IsFinished);

    /// <summary>Replaces data that is missing in a stored profile, and removes actions that no longer exist.</summary>
    internal void Repair()
    {
        actions ??= new();
        rewards = Math.Max(rewards, 0);
        foreach (var (key, record) in actions.ToArray())
            if (IsObsolete(key, record))
                actions.Remove(key);
    }

    /// <summary>Returns whether an action no longer exists, or is a timed one that costs items that no longer exist.</summary>
    static bool IsObsolete(FileId key, TaleActionProgress? record)
    {
        if (record?.actionData?.fileId != key)
            return true;
        bool mustBePaid = record is { IsTimepressing: true, Completed: false };
        return mustBePaid && DroppedContent.IsInCost(record.cost);
    }
}
