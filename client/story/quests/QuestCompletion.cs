using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>What the journal shows when the player has completed a quest there: the awards fly to their counters, and the giver thanks the player.</summary>
/// <remarks>Create this before completing the quest, because the quest has no progress afterwards. Its data stay.</remarks>
/// <param name="position">Where the awards appear, in screen pixels.</param>
sealed class QuestCompletion(ClientQuestBehaviour quest, UIScreen? journal, Vector2 position)
{
    readonly QuestId _id = quest.progress!.questId;
    readonly Timestamp _started = quest.progress.started;
    readonly ItemStack[] _awards = [.. quest.data.GetAllAwards(quest.progress)];

    /// <summary>Whether the journal must show this: it is still open, the quest has no page of its own for it, and the quest has ended.</summary>
    public bool MustBeShown => !quest.HasThanksPage && Profile.current != null && !IsStillRunning && journal is { IsDestroyed: false, Object.IsLive: true };

    /// <summary>Whether the quest is running as before, because it couldn't be completed.</summary>
    /// <remarks>After a daily quest, the next one can already be running. It has the same id and data, but a later start.</remarks>
    bool IsStillRunning => Quests.InstanceReadonly.GetProgress(_id) is { } running && running.dataId == quest.data.itemId && running.started == _started;

    public void Show(Action<CharacterData?, LString> speak)
    {
        SoundConfig.C.completeQuest.PlayOnceInUI();
        DropSystem.Drop(_awards, position, journal!, skipWaiting: true);
        var thanks = (quest.data as ScenarioQuestData)?.finishText ?? (quest.data as StoryQuestData)?.finishText;
        if (thanks is { EmptyKey: false })
            speak(QuestGiverView.GetGiver(quest.data), thanks);
    }
}
