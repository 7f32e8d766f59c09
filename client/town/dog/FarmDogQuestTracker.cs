using Corvane.Story;

namespace Corvane.Town;

/// <summary>Tells analytics that the quest that announces the dog is available, and then that it is running.</summary>
/// <remarks>Reports each of these steps only once, but again after the farm has been loaded the next time.</remarks>
sealed class FarmDogQuestTracker : IDisposable
{
    readonly Action _stopListening;

    readonly HashSet<AnalyticsEvent.FarmDogStatStep> _reportedSteps = [];

    public FarmDogQuestTracker() =>
        _stopListening = EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest) + Quests.Follow(OnQuestsChange);

    public void Dispose() => _stopListening();

    void OnCanStartQuest(AutoStartClientQuestBehaviour.CanStartEvent available)
    {
        if (available.quest.data.Equals(FarmDogData.Instance.dogRequiredQuest))
            Report(AnalyticsEvent.FarmDogStatStep.QuestIconShowed);
    }

    void OnQuestsChange()
    {
        if (QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is { running: true })
            Report(AnalyticsEvent.FarmDogStatStep.QuestStarted);
    }

    void Report(AnalyticsEvent.FarmDogStatStep step)
    {
        if (_reportedSteps.Add(step))
            GameSceneFarmDog.Track(step);
    }
}
