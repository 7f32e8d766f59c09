using Corvane.Story;

namespace Corvane.Town;

/// <summary>Tells analytics when the quest that announces the dog becomes available, and when the player starts it.</summary>
sealed class FarmDogQuestTracker : IDisposable
{
    readonly Action _stopWaiting;
    readonly Action? _stopFollowing;

    public FarmDogQuestTracker()
    {
        _stopWaiting = EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest);
        _stopFollowing = Quests.Follow(OnQuestsChange);
    }

    public void Dispose()
    {
        _stopWaiting();
        _stopFollowing?.Invoke();
    }

    void OnCanStartQuest(AutoStartClientQuestBehaviour.CanStartEvent available)
    {
        if (!available.quest.data.Equals(FarmDogData.Instance.dogRequiredQuest))
            return;
        _stopWaiting();
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestIconShowed);
    }

    void OnQuestsChange()
    {
        if (QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is not { running: true })
            return;
        // Null if the quest is already running when the farm loads, because Follow calls this method immediately.
        _stopFollowing?.Invoke();
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestStarted);
    }
}
