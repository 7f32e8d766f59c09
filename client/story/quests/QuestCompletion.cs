using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>What the journal shows when the player has completed a quest there: the awards, and the giver's thanks.</summary>
/// <remarks>Create this before completing the quest, because the quest has no progress afterwards. Its data stay.</remarks>
sealed class QuestCompletion(ClientQuestBehaviour quest)
{
    readonly QuestId _id = quest.progress!.questId;
    readonly Timestamp _started = quest.progress.started;

    public ItemStack[] Awards { get; } = [.. quest.data.GetAllAwards(quest.progress)];

    /// <summary>The words with which the quest's giver thanks the player. Null or empty if there are none.</summary>
    public Lkey? Thanks => (quest.data as ScenarioQuestData)?.finishText ?? (quest.data as StoryQuestData)?.finishText;

    /// <summary>Whether the journal must show this: the quest has no page of its own for it, the player is still logged in, and the quest has ended.</summary>
    public bool MustBeShown => !quest.HasThanksPage && Profile.current != null && !IsStillRunning;

    /// <summary>Whether the quest is running as before, because it couldn't be completed.</summary>
    /// <remarks>After a daily quest, the next one can already be running. It has the same id and data, but a later start.</remarks>
    bool IsStillRunning => Quests.InstanceReadonly.GetProgress(_id) is { } running && running.dataId == quest.data.itemId && running.started == _started;
}
