namespace Corvane;

/// <summary>Counts anew every day. What is full stays full until the player collects it, and what they do meanwhile counts for the next one.</summary>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>Each lies inside the one before, and a profile can be nested only so deep.</summary>
    const int MostWaiting = 7;

    /// <summary>The day to which the counts belong.</summary>
    public int day { get; internal set; }

    /// <summary>Begun while this one waited, full.</summary>
    public DailyQuestProgress? next { get; internal set; }

    /// <summary>Who collects it later can still do that day's.</summary>
    public override Timestamp CompletionTime => Timestamp.Min(base.CompletionTime, Timestamp.DayStart(day + 1, Timezone) - Duration.Seconds(1));

    public override QuestProgress? Next => next;

    static Duration Timezone => DailyQuestData.Instance.timezone;

    static int Today => Timestamp.Now.Day(Timezone);

    /// <summary>It was filled on an earlier day.</summary>
    bool Waits
    {
        get
        {
            if (day == Today)
                return false;
            foreach (var step in data.elements)
                if (!base.GetStep(step).CanComplete)
                    return false;
            return true;
        }
    }

    public override QuestStepProgress GetStep(QuestStep step) => day == Today || Waits ? base.GetStep(step) : Find(null, step);

    public override QuestStepProgress GetCounting(QuestStep step) => GetCounting(step, MostWaiting);

    public override void Store(QuestStepProgress progress) => Store(progress, MostWaiting);

    /// <param name="step">The task.</param>
    /// <param name="room">So many full ones may still wait, from this one on. Without any, this one counts anew.</param>
    QuestStepProgress GetCounting(QuestStep step, int room)
    {
        if (!Waits)
            return GetStep(step);
        return room > 0 && next != null ? next.GetCounting(step, room - 1) : Find(null, step);
    }

    void Store(QuestStepProgress progress, int room)
    {
        if (Waits && room > 0)
        {
            (next ??= new() { dataId = dataId, started = Timestamp.Now }).Store(progress, room - 1);
            return;
        }
        if (day != Today)
            steps.Clear();
        // Older builds let more of them wait.
        if (room == 0)
            next = null;
        day = Today;
        base.Store(progress);
    }
}
