using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>What the journal shows when a quest is completed. Create this before the completion, because the quest's progress is gone afterwards.</summary>
sealed class QuestCompletion(ClientQuestBehaviour quest)
{
    readonly QuestId _id = quest.progress!.questId;
    readonly Timestamp _started = quest.progress.started;

    public ItemStack[] Awards { get; } = [.. quest.data.GetAllAwards(quest.progress)];

    /// <summary>The words with which the quest's giver thanks the player. Null or empty if there are none.</summary>
    public Lkey? Thanks => (quest.data as ScenarioQuestData)?.finishText ?? (quest.data as StoryQuestData)?.finishText;

    /// <summary>Whether the quest is completed, and the journal must show its rewards. Quests with a page of thanks do that themselves.</summary>
    public bool MustBeShown => !quest.HasThanksPage && Profile.current != null && !IsStillRunning;

    /// <summary>Whether the completion has failed. The next daily quest may already have the same id, but has started later.</summary>
    bool IsStillRunning => Quests.InstanceReadonly?.GetProgress(_id) is { } running && running.dataId == quest.data.itemId && running.started == _started;
}
