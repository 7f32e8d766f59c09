namespace Corvane.Modules;

/// <summary>The player's progress in the story of the town. Story points complete its chapters, one after another.</summary>
public sealed partial class Stories : Module<Stories>
{
    /// <summary>The index of the current chapter. At the end of the story, it equals the number of chapters.</summary>
    public int currentChapter { get; internal set; }

    /// <summary>Whether the introduction to the story was shown.</summary>
    public bool dialogShowed { get; internal set; }

    /// <summary>The time at which the player last looked at the journal, which lists the quests.</summary>
    public Timestamp lastSeenDate { get; internal set; }

    /// <summary>The current chapter. At the end of the story there is none, so check <see cref="Active"/> first.</summary>
    public StoryChapterData chapterData => StoriesData.Instance!.chapters[currentChapter];

    /// <summary>The number of story points with which the current chapter begins.</summary>
    public int PrevPointsToComplete => CompletedChapters == 0 ? 0 : StoriesData.Instance!.chapters[CompletedChapters - 1].storyPointsToComplete;

    public bool Active => LevelReached && currentChapter < StoriesData.Instance!.chapters.Length;

    /// <summary>The number of completed chapters. Chapters that no longer exist don't count.</summary>
    public int CompletedChapters => Math.Min(currentChapter, StoriesData.Instance!.chapters.Length);

    public bool CanCompleteCurrent => Inventory.InstanceReadonly.storyPoints >= chapterData.storyPointsToComplete;

    public bool NeedUnlock => LevelReached && !dialogShowed;

    public bool IsUnlocked => LevelReached && dialogShowed;

    static bool LevelReached => Inventory.InstanceReadonly.level >= StoriesData.Instance!.unlockLevel;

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

    public sealed class UnlockRequest : Request
    {
        protected override void Process(Stories module)
        {
            if (!LevelReached)
                Fail("too early to unlock");
            module.dialogShowed = true;
        }
    }

    public sealed class SeenDateRequest : Request
    {
        protected override void Process(Stories module) => module.lastSeenDate = Timestamp.Now;
    }
}
