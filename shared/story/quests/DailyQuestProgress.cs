namespace Corvane;

/// <summary>Counts anew every day. What is full stays full until the player collects it.</summary>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>The day to which the counts belong.</summary>
    public int day { get; internal set; }

    /// <summary>Who collects it later can still do that day's.</summary>
    public override Timestamp CompletionTime => Timestamp.Min(base.CompletionTime, Timestamp.DayStart(day + 1, Timezone) - Duration.Seconds(1));

    static Duration Timezone => DailyQuestData.Instance.timezone;

    static int Today => Timestamp.Now.Day(Timezone);

    bool Counts
    {
        get
        {
            if (day == Today)
                return true;
            foreach (var step in data.elements)
                if (!base.GetStep(step).CanComplete)
                    return false;
            return true;
        }
    }

    public override QuestStepProgress GetStep(QuestStep step)
    {
        if (Counts)
            return base.GetStep(step);
        var fresh = new QuestStepProgress();
        fresh.Init(step);
        return fresh;
    }

    public override void Store(QuestStepProgress progress)
    {
        if (!Counts)
        {
            day = Today;
            steps.Clear();
        }
        base.Store(progress);
    }
}
