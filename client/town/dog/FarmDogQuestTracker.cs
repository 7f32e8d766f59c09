using Corvane.Story;

namespace Corvane.Town;

/// <summary>Tells analytics when the quest that announces the dog becomes available, and when the player starts it.</summary>
/// <remarks>If the quest is already running when the farm loads, its start is reported immediately, and again after the next change of the quests.</remarks>
sealed class FarmDogQuestTracker : IDisposable
{
    readonly Action _stopWaitingForQuest;

    /// <summary>Null during the first call of <see cref="OnQuestsChange"/>, which the constructor causes by subscribing.</summary>
    readonly Action? _stopFollowingQuests;

    public FarmDogQuestTracker()
    {
        _stopWaitingForQuest = EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(OnCanStartQuest);
        _stopFollowingQuests = Quests.Follow(OnQuestsChange);
    }

    /// <summary>Ends both subscriptions. For one that has already ended, this does nothing.</summary>
    public void Dispose()
    {
        _stopWaitingForQuest();
        _stopFollowingQuests?.Invoke();
    }

    void OnCanStartQuest(AutoStartClientQuestBehaviour.CanStartEvent available)
    {
        if (!available.quest.data.Equals(FarmDogData.Instance.dogRequiredQuest))
            return;
        _stopWaitingForQuest();
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestIconShowed);
    }

    void OnQuestsChange()
    {
        if (QuestSystem.GetAvailableQuest(FarmDogData.Instance.dogRequiredQuest) is not { running: true })
            return;
        _stopFollowingQuests?.Invoke();
        GameSceneFarmDog.Track(AnalyticsEvent.FarmDogStatStep.QuestStarted);
    }
}
