using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Network;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>The journal: shows the progress of the story as a row of lanterns, the current chapter and the list of quests.</summary>
public sealed class StoryScreen : StallScreen, IScreenSetup, IDropTargetProvider, IDropTarget, IUnderChestScreen
{
    static readonly Lkey Header = "Journal";
    static readonly Lkey<int> Desc = "Chapter [0]";
    static readonly Lkey Told = "The story is told";
    static readonly Lkey AllDone = "All done for now";
    static readonly Lkey AllDoneDesc = "The list is empty. I checked both sides.";
    static readonly Lkey<int> More = "You'll get more tasks at level [0].";

    /// <summary>How long the list isn't refreshed after the player collects a reward, in seconds. Until then, the other quests keep their positions.</summary>
    const float RefreshDelay = 1;

    const float LanternHeight = 232, PageHeight = 526, ListWidth = 950, Margin = 24;

    static readonly Color Evening = Color.Hex(0x5568B5);

    readonly Row _lanterns = new() { Stretches = true };
    readonly ChapterPage _chapterPage = new();
    readonly AwardsTooltip _awardTooltip = new();
    readonly SimpleList<StoryItemView, ClientQuestBehaviour> _list;
    readonly ScrollView _scroll;

    /// <summary>The text below the list that tells at which level the player gets new quests.</summary>
    readonly Label _more = Lettering.Plain("", 28, Palette.Mocha);

    readonly Column _emptyBlock;

    /// <summary>Meylin, whose words are below her: the texts for an empty list are written for her.</summary>
    readonly QuestGiverView _emptyGiver = new(110) { Object = { Name = "Meylin" } };
    readonly Label _emptyText = Lettering.Sentence("", 30, Palette.Mocha).Centred();
    readonly ChapterCompletion _completion = new();
    Tween? _punchTween;

    /// <summary>The end of the current <see cref="RefreshDelay"/>, in seconds of <see cref="App.Clock"/>.</summary>
    double _noRefreshUntil;

    public StoryScreen() : base(Header, Evening)
    {
        _chapterPage.ChestButton.Clicked = ShowTip;
        _list = new(() => new StoryItemView(_chapterPage.Picture.Say, () => DelayRefresh().Forget()))
        {
            container = new Column { Gap = 14, FitsHeight = true, FitsWidth = true, Padding = new(0, 12, 0, 20) }
        };
        var quests = new Column { Align = new(.5f), FitsHeight = true, FitsWidth = true, Padding = new(0, 0, 0, 24), Children = [_list.container, _more] };
        _scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = quests.Rect };
        _emptyBlock = new Column
        {
            Gap = 14,
            Align = new(.5f, 1),
            Padding = new(0, 46, 0, 0),
            Object = { Active = false },
            Children = [_emptyGiver, Lettering.Plain("", 42).Localized(AllDone).Centred().Sized(ListWidth, 60), _emptyText.Sized(650, 90)]
        };
        Content.Add(
            _lanterns.Sized(height: LanternHeight).In(Anchor.FillTop),
            _chapterPage.Sized(610, PageHeight).In(Anchor.TopLeft, new(Margin, LanternHeight, 0, 0)),
            // The quests can scroll past the edges of the page beside them.
            _scroll.Sized(ListWidth + Margin, PageHeight + 34).In(Anchor.TopRight, new(0, LanternHeight - 12, Margin / 2, 0)),
            _emptyBlock.Sized(ListWidth, PageHeight).In(Anchor.TopRight, new(0, LanternHeight, Margin, 0)));
        Children = [_awardTooltip];
        SubscribeWhenActive(OnRefresh).To<Quests>();
        SubscribeWhenActive(OnRefreshBar).To<Stories>();
    }

    public IEnumerable<StoryItemView> Items => _list.Elements;

    static Stories Story => Stories.InstanceReadonly;

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    /// <summary>Whether the player has logged out, possibly while story points were still flying to the journal.</summary>
    static bool HasLeft => Profile.current == null;

    public Task Setup()
    {
        _chapterPage.Picture.Clear();
        _noRefreshUntil = 0;
        OnRefresh();
        OnRefreshBar();
        _scroll.Value = Vector2.One;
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

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(OnRefreshBar));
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

    void OnRefresh()
    {
        if (App.Clock.Now < _noRefreshUntil)
            return;
        var quests = QuestSystem.activeQuests.Values.Where(quest => quest.ShowInTodoList)
            .Concat(QuestSystem.GetQuestsWithIcon(0))
            .OrderByDescending(quest => quest.CanComplete)
            .ThenByDescending(quest => quest.IsUnseen)
            .ThenByDescending(quest => quest.data.sortOrder)
            .ToArray();
        _list.SetData(quests);
        _emptyBlock.Object.Active = quests.Length == 0;
        var more = ChapterProgress.NextLevel is { } level ? More[level] : null;
        _more.Object.Active = quests.Length > 0 && more != null;
        _more.Localized(more);
        _emptyText.Localized(more ?? AllDoneDesc);
        if (quests.Length == 0)
            _emptyGiver.Show(GlobalConfigs.Instance.characters.meylin);
    }

    async Task DelayRefresh()
    {
        _noRefreshUntil = App.Clock.Now + RefreshDelay;
        await Wait.Until(() => App.Clock.Now >= _noRefreshUntil);
        if (!IsDestroyed && !HasLeft)
            OnRefresh();
    }

    void OnRefreshBar()
    {
        if (HasLeft)
            return;
        int chapter = Math.Min(Story.currentChapter, Chapters.Length - 1);
        _chapterPage.SetChapter(Chapters[chapter], ChapterProgress.IsStoryCompleted ? Told : Desc[chapter + 1], Story.Active ? Story.chapterData.reward : null);
        var (current, goal) = ChapterProgress.Points;
        _chapterPage.SetPoints(current, goal, ChapterProgress.IsStoryCompleted ? ProgressBarFormat.NoText : ProgressBarFormat.Relative);
        ShowLanterns();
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
