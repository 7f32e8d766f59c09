namespace Corvane;

/// <summary>The progress of the daily quest, which starts again every day. A finished quest waits until the player collects its reward.</summary>
/// <remarks>
/// While finished quests wait, each one contains the <see cref="next"/>, and new progress counts for the last. An example: the player finishes the quests of
/// Monday and Tuesday without collecting the rewards, and begins Wednesday's. Then Monday's quest contains Tuesday's, which contains Wednesday's.
/// <see cref="Modules.Quests"/> stores only Monday's, and replaces it with Tuesday's when the player collects the first reward. Stored profiles contain the
/// nested quests, so a list can't simply replace the nesting.
/// </remarks>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>The maximum number of finished quests that can wait while a newer quest is in progress.</summary>
    /// <remarks>Each quest is nested in the one before, and the depth of a profile is limited. Old profiles may contain more, which stay.</remarks>
    const int MaxWaiting = 7;

    /// <summary>The number of the day on which the progress was made, in the quest's time zone.</summary>
    public int day { get; internal set; }

    /// <summary>The quest of a later day, which started before the player collected the reward of this one. Null if there is none.</summary>
    public DailyQuestProgress? next { get; internal set; }

    public override QuestProgress? Next => next;

    /// <summary>The time that is stored as the quest's completion: now, but at the latest the end of the day on which the progress was made.</summary>
    /// <remarks>
    /// <see cref="DailyQuestData.NextStart"/> lets the quest start again on the day after this time. So players who collect yesterday's reward today can still
    /// complete today's quest.
    /// </remarks>
    public override Timestamp CompletionTime => Timestamp.Min(base.CompletionTime, Timestamp.DayStart(day + 1, Timezone) - Duration.Seconds(1));

    static Duration Timezone => DailyQuestData.Instance.timezone;

    static int Today => Timestamp.Now.Day(Timezone);

    /// <summary>Whether the quest was finished on an earlier day, and the player hasn't collected its reward yet.</summary>
    bool IsWaiting => day != Today && IsFinished;

    /// <summary>Whether the quest wasn't finished on its day, so that its progress doesn't count any more.</summary>
    bool IsExpired => day != Today && !IsFinished;

    /// <summary>Whether the stored progress completes all tasks.</summary>
    bool IsFinished => data.elements.All(step => GetStoredStep(step).CanComplete);

    /// <summary>Returns the progress of a task, which is empty if the quest has expired.</summary>
    public override QuestStepProgress GetStep(QuestStep step) => IsExpired ? NoProgress(step) : GetStoredStep(step);

    /// <summary>Returns the progress of a task in the first quest that doesn't wait for its reward to be collected. If all do, returns an empty one.</summary>
    public override QuestStepProgress GetCountingStep(QuestStep step)
    {
        var quest = this;
        while (quest is { IsWaiting: true })
            quest = quest.next;
        return quest?.GetStep(step) ?? NoProgress(step);
    }

    /// <summary>Stores the progress of a task in the first quest that doesn't wait for its reward to be collected. If all do, begins a new one.</summary>
    public override void Store(QuestStepProgress progress)
    {
        var quest = this;
        for (int waiting = 0; quest.IsWaiting; waiting++)
        {
            // No further quest may be nested, so today's replaces the last one that waits. The player loses its reward.
            if (quest.next == null && waiting >= MaxWaiting)
                break;
            quest.next ??= new() { dataId = quest.dataId, started = Timestamp.Now };
            quest = quest.next;
        }
        quest.StoreToday(progress);
    }

    static QuestStepProgress NoProgress(QuestStep step) => Find(null, step);

    /// <summary>Returns the progress of a task even if the quest has expired. Used to find out whether it has.</summary>
    QuestStepProgress GetStoredStep(QuestStep step) => base.GetStep(step);

    /// <summary>Stores the progress of a task in this quest. Progress of an earlier day is lost.</summary>
    void StoreToday(QuestStepProgress progress)
    {
        if (day != Today)
            steps.Clear();
        day = Today;
        base.Store(progress);
    }
}
