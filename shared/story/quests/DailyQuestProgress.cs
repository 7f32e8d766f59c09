namespace Corvane;

/// <summary>Counts anew every day. What is full stays full until the player collects it, and what they do meanwhile counts for the next one.</summary>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>The maximum number of full baskets that wait while the next one counts. Each is nested in the one before, and the depth of a profile is limited.</summary>
    /// <remarks>Profiles of older builds may hold more, which stay.</remarks>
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

    public override QuestStepProgress GetCounting(QuestStep step) => !Waits ? GetStep(step) : next?.GetCounting(step) ?? Find(null, step);

    public override void Store(QuestStepProgress progress) => Store(progress, MostWaiting);

    /// <param name="progress">The task that has counted something.</param>
    /// <param name="room">The number of baskets that may be added after this one. Below 0 in profiles that hold more than <see cref="MostWaiting"/>.</param>
    void Store(QuestStepProgress progress, int room)
    {
        if (Waits && (room > 0 || next != null))
        {
            (next ??= new() { dataId = dataId, started = Timestamp.Now }).Store(progress, room - 1);
            return;
        }
        if (day != Today)
            steps.Clear();
        day = Today;
        base.Store(progress);
    }
}
