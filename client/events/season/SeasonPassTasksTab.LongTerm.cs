namespace Corvane.Gui.Events;

// The long-term tasks. New ones come during the season, and completed ones stay in the list.
public sealed partial class SeasonPassTasksTab
{
    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _longTermQuestViews = CreateList();
    readonly Pill _longTermTimerPill;

    /// <summary>The tasks whose completion was animated last. They stay first in the list until the tab is opened again.</summary>
    QuestBaseData[] _longTermLastCompleted = [];

    public ScrollView LongRow { get; }

    /// <summary>Counts down to the next long-term tasks. Hidden if the season ends before them.</summary>
    public TimeLabel LongTimer { get; } = new("", Palette.Cocoa, 28);

    /// <summary>Shows the long-term tasks: first those that were just completed, then the active ones, and at the end those completed earlier.</summary>
    void SetLongTermQuests(SeasonPassProgress progress)
    {
        _longTermQuestViews.SetData(
        [
            .. _longTermLastCompleted.Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
            .. progress.GetActiveLongTermQuests().OrderByDescending(quest => quest.CanComplete).Select(SeasonPassQuestView.Data.CreateLongTermActive),
            .. progress.completedLongTermQuests.Except(_longTermLastCompleted).Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
        ]);
        var next = progress.NextLongTermQuestStartTime;
        _longTermTimerPill.Object.Active = next.IsActive && next < progress.endTime;
        if (!next.IsNull)
            LongTimer.Localized(NewOnes[new LTimeLeft(next, isShort: true)]);
    }

    /// <summary>Animates the finished tasks, scrolling to each of them, and moves them to the beginning of the list.</summary>
    async Task UpdateLongTermQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        QuestBaseData[] completed = [.. _longTermQuestViews.Elements.Where(card => finished.Contains(card.data)).Select(card => card.data!.questData)];
        await finished.Animate(_longTermQuestViews.Elements, LongRow);
        if (finished.IsLeft)
            return;
        if (completed.Length > 0)
            _longTermLastCompleted = completed;
        SetLongTermQuests(progress);
    }
}
