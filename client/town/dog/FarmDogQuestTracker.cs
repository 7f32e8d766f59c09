using Corvane.Story;

namespace Corvane.Town;

/// <summary>Tells analytics when the quest that announces the dog becomes available, and when the player starts it.</summary>
/// <remarks>A quest that is already running when the farm loads is reported twice: immediately, and after the next change of the quests.</remarks>
sealed class FarmDogQuestTracker : IDisposable
{
    /// <summary>False only while the constructor subscribes, which calls <see cref="OnQuestsChange"/> for the first time.</summary>
    readonly bool _isSubscribed;

    public FarmDogQuestTracker()
    {
        EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest);
        Quests.Changed += OnQuestsChange;
        _isSubscribed = true;
    }

    public void Dispose()
    {
        EventManager.Instance.RemoveHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest);
        Quests.Changed -= OnQuestsChange;
    }

    void OnCanStartQuest(AutoStartClientQuestBehaviour.CanStartEvent available)
    {
        if (!available.quest.data.Equals(FarmDogData.Instance.dogRequiredQuest))
            return;
        EventManager.Instance.RemoveHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest);
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestIconShowed);
    }

    void OnQuestsChange()
    {
        if (QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is not { running: true })
            return;
        if (_isSubscribed)
            Quests.Changed -= OnQuestsChange;
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestStarted);
    }
}
