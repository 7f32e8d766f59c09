using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>How far the player has come in the story, as the journal and its button show it.</summary>
/// <remarks>Each chapter begins with an opening quest. From the second chapter on, the chapter's other quests can't start before that one is done.</remarks>
static class ChapterProgress
{
    /// <summary>The player's story points in the current chapter, without those that are still flying, and the number that completes the chapter.</summary>
    /// <remarks>After the last chapter, both numbers are the total of the player's story points, so that the progress bar is full.</remarks>
    public static (int Now, int Goal) Points => Story.Active
        ? (Math.Max(0, FakeInventory.StoryPoints - Story.PrevPointsToComplete), Story.chapterData.storyPointsToComplete - Story.PrevPointsToComplete)
        : (FakeInventory.StoryPoints, FakeInventory.StoryPoints);

    public static bool IsStoryCompleted => Story.currentChapter >= Chapters.Length;

    /// <summary>The next player level that brings new quests, or null if none does.</summary>
    public static int? NextLevel => QuestsData.Instance.Quests.OfType<StoryQuestData>()
        .Where(quest => !IsForLaterChapter(quest))
        .Select(GetRequiredLevel)
        .Where(level => level > Inventory.InstanceReadonly.level)
        .Min(level => (int?)level);

    static Stories Story => Stories.InstanceReadonly;

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    /// <summary>Returns whether a quest can't start yet because it needs the opening quest of a later chapter than the current one.</summary>
    static bool IsForLaterChapter(StoryQuestData quest) => quest.needQuest is { } needed
        && !Quests.InstanceReadonly.IsCompleted(needed)
        && Chapters.Skip(Story.currentChapter + 1).Any(later => needed.Equals(later.opening));

    /// <summary>Returns the player level at which a quest can start. The opening quest before it can need a higher level than the quest itself.</summary>
    static int GetRequiredLevel(StoryQuestData quest) =>
        quest.needQuest is ScenarioQuestData opening ? Math.Max(quest.minlevel, opening.minlevel) : quest.minlevel;
}
