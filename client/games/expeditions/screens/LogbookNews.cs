using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Decides what the message beside the logbook's button announces: a new quest, otherwise an award, otherwise progress.</summary>
sealed class LogbookNews(LogbookMessage message)
{
    /// <summary>The quest that the message announces as new, or null. If the player starts the quest, it stays here until the message ends.</summary>
    ENodeQuestBehaviour? _newQuest;

    /// <summary>Whether an award was waiting when <see cref="Announce"/> was last called.</summary>
    bool _hadAward;

    /// <summary>The <see cref="ExpeditionSystem.QuestUpdateCount"/> up to which changes of quests are no longer news.</summary>
    int _knownUpdates;

    /// <summary>Returns the quest to announce as new, or null: the first that the player hasn't started, otherwise the one that is already announced.</summary>
    public ENodeQuestBehaviour? FindNewQuest(IEnumerable<ENodeQuestBehaviour> quests) => quests.FirstOrDefault(quest => !quest.Viewed) ?? _newQuest;

    /// <summary>Announces the most important news since the last call. Without news, a visible message stays until its time is over.</summary>
    /// <param name="newQuest">The result of <see cref="FindNewQuest"/>.</param>
    /// <param name="isDone">Whether all quests are completed, so that the player has no other reason to open the logbook than an award.</param>
    public void Announce(ENodeQuestBehaviour? newQuest, bool hasAward, bool isDone)
    {
        bool isAwardNew = hasAward && !_hadAward;
        bool isAwardCollected = _hadAward && !hasAward;
        bool hasProgress = ExpeditionSystem.QuestUpdateCount > _knownUpdates;
        _newQuest = newQuest;
        _hadAward = hasAward;
        _knownUpdates = ExpeditionSystem.QuestUpdateCount;
        if (newQuest != null)
            AnnounceNewQuest().Forget();
        else if (isAwardCollected)
            message.Hide();
        else if (isAwardNew && isDone)
            message.ShowUntilHidden(ExpeditionQuestButton.Present);
        else if (isAwardNew)
            message.ShowNotification(ExpeditionQuestButton.Present).Forget();
        else if (hasProgress)
            message.ShowNotification(ExpeditionQuestButton.TaskProgress).Forget();
    }

    /// <summary>Hides the message. What it has announced is no longer news, even an award that is still waiting.</summary>
    public void Forget()
    {
        _newQuest = null;
        _knownUpdates = ExpeditionSystem.QuestUpdateCount;
        message.Hide();
    }

    async Task AnnounceNewQuest()
    {
        await message.ShowNotification(ExpeditionQuestButton.NewTask);
        // If the player hasn't started the quest yet, the next call of Announce repeats the message.
        if (_newQuest is { Viewed: true })
            _newQuest = null;
    }
}
