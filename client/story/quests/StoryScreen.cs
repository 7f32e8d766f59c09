using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Network;

namespace Corvane.Gui.Story;

/// <summary>The journal: shows the progress of the story as a row of lanterns, the current chapter and the list of quests.</summary>
/// <remarks>Quests bring story points, which complete the chapter. While the journal is open, they fly to it. The other part lists the quests.</remarks>
public sealed partial class StoryScreen : StallScreen, IScreenSetup, IDropTargetProvider, IDropTarget, IUnderChestScreen
{
    static readonly Lkey Header = "Journal";
    static readonly Lkey<int> Desc = "Chapter [0]";
    static readonly Lkey Told = "The story is told";

    /// <summary>The height of the row of lanterns, in UI units. The chapter and the quests are below it.</summary>
    const float LanternHeight = 232;

    readonly Row _lanterns = new() { Stretches = true };
    readonly ChapterPage _chapterPage = new();
    readonly QuestList _quests;
    readonly AwardsTooltip _awardTooltip = new();
    readonly ChapterCompletion _completion;

    public StoryScreen() : base(Header, Color.Hex(0x5568B5))
    {
        const float pageLeft = 24, pageWidth = 610;
        _completion = new(_chapterPage.PointsIcon);
        _chapterPage.ChestButton.Clicked = ShowTip;
        // Characters in the list of quests speak in the picture on the page.
        _quests = new(_chapterPage.Picture.Say);
        Content.Add(
            _lanterns.Sized(height: LanternHeight).In(Anchor.FillTop),
            _chapterPage.Sized(pageWidth, 526).In(Anchor.TopLeft, new(pageLeft, LanternHeight, 0, 0)),
            // The quests fill the rest of the window. They can scroll past the upper and lower edge of the page beside them.
            _quests.In(Anchor.Fill, new(pageLeft + pageWidth + 12, LanternHeight - 12, 12, 8)));
        Children = [_awardTooltip];
        SubscribeWhenActive(_quests.OnRefresh).To<Quests>();
        SubscribeWhenActive(ShowChapter).To<Stories>();
        FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(OnRefreshBar));
    }

    public IEnumerable<StoryItemView> Items => _quests.Items;

    static Stories Story => Stories.InstanceReadonly;

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    /// <summary>The chest for completing the current chapter. Null after the last one.</summary>
    static DropTable? Reward => Story.Active ? Story.chapterData.reward : null;

    public Task Setup()
    {
        _chapterPage.Picture.Clear();
        _quests.Reset();
        ShowChapter();
        return Task.CompletedTask;
    }

    public override void Close()
    {
        base.Close();
        _completion.StopWaiting();
    }

    /// <summary>False, so that the contents of a chest don't fly across the journal.</summary>
    bool IUnderChestScreen.ChestDropEnabled => false;

    /// <summary>Returns the journal's progress bar for story points, which otherwise fly to the button on the main screen.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.IsCurrency(CurrencyType.StoryPoints) ? this : null;

    public Vector2 GetFlyDestination() => _chapterPage.PointsIcon.Rect.ScreenAt(.5f, .5f);

    public void PrepareFly(ItemStack stack) => _completion.WaitForPoints();

    public void EndFly(ItemStack stack) => _completion.ShowArrival();

    protected internal override async Task OnActivate(bool push)
    {
        QuestPopupView.Instance?.HideImmidiatly();
        await base.OnActivate(push);
        _completion.TryTakeAward(forceCheck: false).Forget();
    }

    protected internal override async Task OnDeactivate(bool pop)
    {
        SetSeen().Forget();
        await base.OnDeactivate(pop);
    }

    /// <summary>Saves that the player has seen the journal. Does nothing if the connection is already closed.</summary>
    static async Task SetSeen()
    {
        if (Connection.Current != null)
            await new Stories.SeenDateRequest();
    }

    /// <summary>Shows the progress of the story: the lanterns, the current chapter and its story points. After the end, the last chapter stays.</summary>
    void ShowChapter()
    {
        ShowLanterns();
        int chapter = Math.Min(Story.currentChapter, Chapters.Length - 1);
        _chapterPage.SetChapter(Chapters[chapter], ChapterProgress.IsStoryCompleted ? Told : Desc[chapter + 1], Reward);
        OnRefreshBar();
    }

    /// <summary>Shows the story points, without those that are still flying.</summary>
    void OnRefreshBar()
    {
        // The player may have logged out while story points were flying to the journal.
        if (Profile.current == null)
            return;
        var (current, goal) = ChapterProgress.Points;
        _chapterPage.SetPoints(current, goal, ChapterProgress.IsStoryCompleted ? ProgressBarFormat.NoText : ProgressBarFormat.Relative);
    }

    void ShowTip()
    {
        if (Reward is { } reward)
            _awardTooltip.Show(_chapterPage.ChestButton, reward.PossibleReward);
    }

    /// <summary>Shows a lantern for each chapter that has one. The lanterns of completed chapters and the next lantern are lit.</summary>
    void ShowLanterns()
    {
        int all = Chapters.Count(HasLantern), told = Chapters.Take(Story.currentChapter).Count(HasLantern);
        _lanterns.Object.DestroyChildren();
        for (int i = 0; i < all; i++)
        {
            var stage = i < told ? ChapterLantern.Stage.Told : i == told ? ChapterLantern.Stage.Current : ChapterLantern.Stage.Later;
            _lanterns.Add(new ChapterLantern(i + 1, stage) { Rect = { Grow = 1 } });
        }

        static bool HasLantern(StoryChapterData chapter) => chapter.lantern != default;
    }
}
