namespace Corvane;

/// <summary>Counts anew every day.</summary>
public sealed class DailyQuestProgress : QuestProgress
{
    /// <summary>The day to which the counts belong.</summary>
    public int day { get; internal set; }

    static int Today => Timestamp.Now.Day(DailyQuestData.Instance.timezone);

    public override QuestStepProgress GetStep(QuestStep step)
    {
        if (day == Today)
            return base.GetStep(step);
        var fresh = new QuestStepProgress();
        fresh.Init(step);
        return fresh;
    }

    public override void Store(QuestStepProgress progress)
    {
        if (day != Today)
        {
            day = Today;
            steps.Clear();
        }
        base.Store(progress);
    }
}
