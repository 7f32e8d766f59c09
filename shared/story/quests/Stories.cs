namespace Corvane.Modules;

/// <summary>The chapters of the town's story, which open one after another for story points.</summary>
public sealed partial class Stories : Module<Stories>
{
    /// <summary>As many as there are chapters when the story is told.</summary>
    public int currentChapter { get; internal set; }

    /// <summary>The introduction was shown.</summary>
    public bool dialogShowed { get; internal set; }

    public Timestamp lastSeenDate { get; internal set; }

    public StoryChapterData chapterData => StoriesData.Instance!.chapters[currentChapter];

    /// <summary>Where the progress of the current chapter begins.</summary>
    public int PrevPointsToComplete => ToldChapters == 0 ? 0 : StoriesData.Instance!.chapters[ToldChapters - 1].storyPointsToComplete;

    public bool Active => LevelReached && currentChapter < StoriesData.Instance!.chapters.Length;

    /// <summary>There may be fewer chapters now than the player has read.</summary>
    public int ToldChapters => Math.Min(currentChapter, StoriesData.Instance!.chapters.Length);

    public bool CanCompleteCurrent => Inventory.InstanceReadonly.storyPoints >= chapterData.storyPointsToComplete;

    public bool NeedUnlock => LevelReached && !dialogShowed;

    public bool IsUnlocked => LevelReached && dialogShowed;

    static bool LevelReached => Inventory.InstanceReadonly.level >= StoriesData.Instance!.unlockLevel;

    public override void Deserialize(SerializeMode mode) => currentChapter = Math.Max(currentChapter, 0);

    /// <summary>Repeating it for a chapter that is done changes nothing. The reward is the server's to draw.</summary>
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
