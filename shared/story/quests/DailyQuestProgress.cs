namespace Corvane;

/// <summary>The progress of the daily quest, which starts again every day. A finished quest waits until the player collects its reward.</summary>
/// <remarks>
/// While a finished quest of an earlier day waits, progress counts for the <see cref="next"/> one. An example: the player finishes the quests of Monday
/// and Tuesday without collecting the rewards, and begins Wednesday's. Then Monday's quest contains Tuesday's, which contains Wednesday's.
/// </remarks>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>The maximum number of finished quests that can wait to be collected while a newer quest is in progress.</summary>
    /// <remarks>Each quest is nested in the one before, and the depth of a profile is limited. Old profiles may contain more, which stay.</remarks>
    const int MaxWaiting = 7;

    /// <summary>The number of the day on which the progress was made, in the quest's time zone.</summary>
    public int day { get; internal set; }

    /// <summary>The quest of a later day, which started before the player collected the reward of this one. Null if there is none.</summary>
    public DailyQuestProgress? next { get; internal set; }

    /// <summary>The time that is stored as the quest's completion: now, but at the latest the end of the day on which the progress was made.</summary>
    /// <remarks>So players who collect yesterday's reward today can still complete today's quest.</remarks>
    public override Timestamp CompletionTime => Timestamp.Min(base.CompletionTime, Timestamp.DayStart(day + 1, Timezone) - Duration.Seconds(1));

    public override QuestProgress? Next => next;

    static Duration Timezone => DailyQuestData.Instance.timezone;

    static int Today => Timestamp.Now.Day(Timezone);

    Phase CurrentPhase
    {
        get
        {
            if (day == Today)
                return Phase.Today;
            foreach (var step in data.elements)
                if (!base.GetStep(step).CanComplete)
                    return Phase.Expired;
            return Phase.Waiting;
        }
    }

    public override QuestStepProgress GetStep(QuestStep step) => CurrentPhase == Phase.Expired ? NoProgress(step) : base.GetStep(step);

    public override QuestStepProgress GetCountingStep(QuestStep step) => CurrentPhase switch
    {
        Phase.Today => base.GetStep(step),
        Phase.Waiting => next?.GetCountingStep(step) ?? NoProgress(step),
        _ => NoProgress(step),
    };

    public override void Store(QuestStepProgress progress) => Store(progress, MaxWaiting);

    /// <summary>Returns an empty progress.</summary>
    static QuestStepProgress NoProgress(QuestStep step) => Find(null, step);

    /// <summary>Stores the progress of a task in this quest or, if this quest was finished on an earlier day, in the <see cref="next"/> one.</summary>
    /// <remarks>If no further quest may be nested, the progress replaces the last finished quest, whose reward is lost.</remarks>
    /// <param name="progress">The progress to store.</param>
    /// <param name="room">The maximum number of quests that may be nested in this one.</param>
    void Store(QuestStepProgress progress, int room)
    {
        bool canNest = room > 0 || next != null;
        if (canNest && CurrentPhase == Phase.Waiting)
        {
            next ??= new() { dataId = dataId, started = Timestamp.Now };
            next.Store(progress, room - 1);
            return;
        }
        if (day != Today)
            steps.Clear();
        day = Today;
        base.Store(progress);
    }

    enum Phase
    {
        /// <summary>The progress was made today.</summary>
        Today,

        /// <summary>The quest was finished on an earlier day, and the player hasn't collected its reward yet.</summary>
        Waiting,

        /// <summary>The quest wasn't finished on its day, so its progress doesn't count any more.</summary>
        Expired,
    }
}
