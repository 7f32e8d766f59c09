using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Network;

namespace Corvane.Gui.Story;

/// <summary>The journal: shows the progress of the story as a row of lanterns, the current chapter and the list of quests.</summary>
/// <remarks>While it is open, new story points fly to its progress bar instead of the main screen. The other part contains the list of quests.</remarks>
public sealed partial class StoryScreen : StallScreen, IScreenSetup, IDropTargetProvider, IDropTarget, IUnderChestScreen
{
    static readonly Lkey Header = "Journal";
    static readonly Lkey<int> Desc = "Chapter [0]";
    static readonly Lkey Told = "The story is told";

    const float LanternHeight = 232;

    readonly Row _lanterns = new() { Stretches = true };
    readonly ChapterPage _chapterPage = new();
    readonly QuestList _quests;
    readonly AwardsTooltip _awardTooltip = new();
    readonly ChapterCompletion _completion = new();
    Tween? _punchTween;

    public StoryScreen() : base(Header, Color.Hex(0x5568B5))
    {
        _chapterPage.ChestButton.Clicked = ShowTip;
        _quests = new(_chapterPage.Picture.Say);
        Content.Add(
            _lanterns.Sized(height: LanternHeight).In(Anchor.FillTop),
            _chapterPage.Sized(610, 526).In(Anchor.TopLeft, new(24, LanternHeight, 0, 0)),
            // The quests can scroll past the upper and lower edge of the page beside them.
            _quests.Sized(974, 560).In(Anchor.TopRight, new(0, LanternHeight - 12, 12, 0)));
        Children = [_awardTooltip];
        SubscribeWhenActive(_quests.OnRefresh).To<Quests>();
        SubscribeWhenActive(OnRefreshBar).To<Stories>();
        FollowWhileEnabled(() => FakeInventory.OnChanged.Follow(OnRefreshBar));
    }

    public IEnumerable<StoryItemView> Items => _quests.Items;

    static Stories Story => Stories.InstanceReadonly;

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    public Task Setup()
    {
        _chapterPage.Picture.Clear();
        _quests.Reset();
        OnRefreshBar();
        return Task.CompletedTask;
    }

    public override void Close()
    {
        _punchTween?.Complete();
        base.Close();
        _completion.StopWaiting();
    }

    /// <summary>False, so that the contents of a chest don't fly across the journal.</summary>
    bool IUnderChestScreen.ChestDropEnabled => false;

    /// <summary>Returns the journal's progress bar for story points, which otherwise fly to the button on the main screen.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.IsCurrency(CurrencyType.StoryPoints) ? this : null;

    public Vector2 GetFlyDestination() => _chapterPage.PointsIcon.Rect.ScreenAt(.5f, .5f);

    public void PrepareFly(ItemStack stack)
    {
        _completion.WaitForPoints();
        OnRefreshBar();
    }

    public void EndFly(ItemStack stack)
    {
        SoundConfig.C.storiesEarnPoints.PlayOnceInUI();
        _punchTween?.Kill();
        _punchTween = DropSystem.GetPunchTween(_chapterPage.PointsIcon).OnEnd(_ => _completion.UnlockIfNoAnimation());
    }

    protected internal override async Task OnActivate(bool push)
    {
        QuestPopupView.Instance?.HideImmidiatly();
        await base.OnActivate(push);
        _completion.TryTakeAward(forceCheck: true).Forget();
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

    /// <summary>Shows the progress of the story: the lanterns, the current chapter and its story points.</summary>
    void OnRefreshBar()
    {
        // The player may have logged out while story points were flying to the journal.
        if (Profile.current == null)
            return;
        ShowLanterns();
        bool isCompleted = ChapterProgress.IsStoryCompleted;
        int chapter = Math.Min(Story.currentChapter, Chapters.Length - 1);
        _chapterPage.SetChapter(Chapters[chapter], isCompleted ? Told : Desc[chapter + 1], Story.Active ? Story.chapterData.reward : null);
        var (current, goal) = ChapterProgress.Points;
        _chapterPage.SetPoints(current, goal, isCompleted ? ProgressBarFormat.NoText : ProgressBarFormat.Relative);
    }

    void ShowTip()
    {
        if (Story is { Active: true, chapterData.reward: { } reward })
            _awardTooltip.Show(_chapterPage.ChestButton, reward.PossibleReward);
    }

    /// <summary>Shows a lantern for each chapter that has one. The lanterns of completed chapters and of the current one are lit.</summary>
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
