namespace Corvane.Modules;

/// <summary>The player's progress in the story of the town. Story points complete its chapters, one after another.</summary>
/// <remarks>The journal shows the current chapter and the quests. The first quest scenario at the required player level unlocks it.</remarks>
public sealed partial class Stories : Module<Stories>
{
    /// <summary>The index of the current chapter. At the end of the story, it equals the number of chapters.</summary>
    public int currentChapter { get; internal set; }

    /// <summary>Whether the introduction to the story was shown, which unlocks the journal. Set by <see cref="UnlockRequest"/>.</summary>
    public bool dialogShowed { get; internal set; }

    /// <summary>The time at which the player last looked at the journal, which lists the quests.</summary>
    public Timestamp lastSeenDate { get; internal set; }

    /// <summary>The current chapter. At the end of the story there is none, so check <see cref="Active"/> first.</summary>
    public StoryChapterData chapterData => StoriesData.Instance!.chapters[currentChapter];

    /// <summary>The number of story points with which the current chapter begins.</summary>
    public int PrevPointsToComplete => CompletedChapters == 0 ? 0 : StoriesData.Instance!.chapters[CompletedChapters - 1].storyPointsToComplete;

    /// <summary>Whether the player has reached the level for the story, and a chapter is left to complete.</summary>
    public bool Active => LevelReached && currentChapter < StoriesData.Instance!.chapters.Length;

    /// <summary>The number of completed chapters. Chapters that no longer exist don't count.</summary>
    public int CompletedChapters => Math.Min(currentChapter, StoriesData.Instance!.chapters.Length);

    /// <summary>Whether the player has enough story points to complete the current chapter. Check <see cref="Active"/> first.</summary>
    /// <exception cref="IndexOutOfRangeException">The player has completed all chapters.</exception>
    public bool CanCompleteCurrent => Inventory.InstanceReadonly.storyPoints >= chapterData.storyPointsToComplete;

    /// <summary>Whether the player has reached the level for the story, but the journal isn't unlocked yet.</summary>
    public bool NeedUnlock => LevelReached && !dialogShowed;

    /// <summary>Whether the journal is unlocked.</summary>
    public bool IsUnlocked => LevelReached && dialogShowed;

    static bool LevelReached => Inventory.InstanceReadonly.level >= StoriesData.Instance!.unlockLevel;

    /// <summary>Corrects a negative chapter, which only a damaged profile contains, because <see cref="chapterData"/> would throw.</summary>
    public override void Deserialize(SerializeMode mode) => currentChapter = Math.Max(currentChapter, 0);

    /// <summary>Completes the current chapter and awards its chest. Does nothing if <see cref="chapter"/> is already completed.</summary>
    /// <remarks>The client waits for the server's response instead of predicting it.</remarks>
    public sealed class CompleteChapterRequest : Request
    {
        public int chapter;

        public override bool allowOfflineExecution => false;

        protected override void Process(Stories module)
        {
            if (chapter != module.currentChapter)
                return;
            if (!module.Active)
                Fail("no active chapter");
            if (!module.CanCompleteCurrent)
                Fail("story points not reached");
            if (module.chapterData.reward is { } reward)
                Inventory.Instance.Award(ItemStack.Chest(reward, 1),
                    new TransactionInfo(TransactionSource.StoryChapterComplete, module.currentChapter + 1));
            module.currentChapter++;
        }
    }

    /// <summary>Unlocks the journal. Sent if <see cref="NeedUnlock"/> is true when a quest begins with a scenario.</summary>
    public sealed class UnlockRequest : Request
    {
        protected override void Process(Stories module)
        {
            if (!LevelReached)
                Fail("too early to unlock");
            module.dialogShowed = true;
        }
    }

    /// <summary>Records that the player has looked at the journal.</summary>
    public sealed class SeenDateRequest : Request
    {
        protected override void Process(Stories module) => module.lastSeenDate = Timestamp.Now;
    }
}
