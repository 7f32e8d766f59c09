using Corvane.Gui.Shell;

namespace Corvane.Gui.Story;

/// <summary>How far the player has come in the story, as the journal and its button show it.</summary>
/// <remarks>Each chapter begins with an opening quest. From the second chapter on, the chapter's other quests can't start before that one is done.</remarks>
static class ChapterProgress
{
    /// <summary>The player's story points in the current chapter, without those that are still flying, and the number that completes the chapter.</summary>
    /// <remarks>After the last chapter, both numbers are the total of the player's story points.</remarks>
    public static (int Now, int Goal) Points => Story is { Active: true, PrevPointsToComplete: var earlier }
        ? (Math.Max(0, FakeInventory.StoryPoints - earlier), Story.chapterData.storyPointsToComplete - earlier)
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

    /// <summary>Returns whether a quest can't start before the player has completed the current chapter.</summary>
    static bool IsForLaterChapter(StoryQuestData quest) => quest.needQuest is { } opening
        && !Quests.InstanceReadonly.IsCompleted(opening)
        && Chapters.Skip(Story.currentChapter + 1).Any(chapter => opening.Equals(chapter.opening));

    /// <summary>Returns the player level at which a quest can start. The opening quest before it can need a higher level than the quest itself.</summary>
    static int GetRequiredLevel(StoryQuestData quest) =>
        quest.needQuest is ScenarioQuestData opening ? Math.Max(quest.minlevel, opening.minlevel) : quest.minlevel;
}
