using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of a season, with its tasks, awards and perks.</summary>
/// <remarks>
/// Opens in the state that the player saw last. <see cref="OnChange"/>, which is also called when the screen has opened, then animates what has changed:
/// finished tasks give their points, and these complete stages.
/// </remarks>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassScreen : StallScreen, IScreenSetup<SeasonPassScreen.ScreenData>, IDropTargetProvider
{
    /// <summary>The size of the tabs' contents.</summary>
    const float Width = 1306, Height = 780;

    /// <summary>The distance from the top of the tabs' contents to the middle of the progress bar and the button beside it.</summary>
    const float HeaderY = 52;

    static readonly Lkey Tasks = "Tasks";
    static readonly Lkey Awards = "Awards";
    static readonly Lkey PerksTab = "Perks";

    readonly SeasonPassBaseTab[] _tabsContent;
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);

    /// <summary>Runs the animations of finished tasks, new stages and a new golden pass.</summary>
    readonly InterruptibleAnimation _animation;

    SeasonPassBaseTab _currentTab;

    /// <summary>The season's state before the changes that the screen must still animate. Null if nothing is left to show.</summary>
    ScreenData? _screenData;

    /// <summary>The award for which the screen was opened. An arrow points at it after the animations. Null if there is none, or afterwards.</summary>
    RewardItemArrowData? _wantedAward;

    /// <summary>Whether the season has ended while the screen was open.</summary>
    bool _isOver;

    public SeasonPassScreen() : base((LString)"", StallWindow.Events)
    {
        Window.Rect.Size = new(1660, 930);
        _tabsContent = [TasksTab, RewardsTab, new SeasonPassPerksTab()];
        _currentTab = TasksTab;
        PassPanel = new(() => TryBuyGoldenTicket().Forget(), award => ShowAward(award.index, award.isGolden, withArrow: false).Forget());
        HintButton = new RoundButton(Tone.Sky, "help", 32) { With = [UIButton.Open<SeasonPassTipScreen>()] };
        // The tabs and the close button aren't on the page, so they also work during animations.
        var page = new CanvasGroup();
        _animation = new(page);
        Content.Add(
            CreateTabs().In(Anchor.TopLeft, new(20, 0, 0, 0)),
            new Panel
            {
                With = [page],
                Children = [CreateWalk().In(Anchor.TopLeft, new(294, -12, 0, 0)), PassPanel.In(Anchor.TopLeft, new(20, 376, 0, 0))]
            }.In(Anchor.Fill));
        SubscribeWhenActive(OnChange).To<SeasonPass>().To<Quests>();
    }

    public enum TabType
    {
        Tasks = 0,
        Awards = 1,
        Perks = 2,
    }

    public override ScreenType screenType => ScreenType.SeasonPass;

    public SeasonPassTasksTab TasksTab { get; } = new();

    public SeasonPassRewardsTab RewardsTab { get; } = new();

    public SeasonPassMainProgress ProgressBar { get; } = new();

    /// <summary>Whether finished tasks, new stages or a new golden pass are being animated. Meanwhile, only the tabs and the close button work.</summary>
    public bool IsWatched => _animation.IsRunning;

    /// <summary>The number of awards that the player can take, shown at the tab.</summary>
    public NotifyCounter RewardsCounter { get; } = new();

    /// <summary>The button that explains how a season works.</summary>
    public RoundButton HintButton { get; }

    /// <summary>The panel that sells the golden pass, or says that the player has it.</summary>
    public SeasonPassTicketView PassPanel { get; }

    /// <summary>The buttons of the tabs, indexed by <see cref="TabType"/>.</summary>
    public IReadOnlyList<SideTab> Tabs { get; } = [new("quest", ""), new("riverLantern", ""), new("luck", "")];

    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly?.progress;

    /// <summary>Whether animations must stop, because the screen was destroyed or the game has restarted.</summary>
    bool IsGone => IsDestroyed || Profile.current == null;

    /// <summary>Opens the tab with the awards if one is new or can be taken, unless tasks are finished. Otherwise, opens the tab with the tasks.</summary>
    public async Task Setup(ScreenData data)
    {
        var season = Season!;
        _screenData = data;
        _wantedAward = data.arrowData;
        _isOver = false;
        RewardsTab.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
        Title.Localized(season.data.caption);
        _timer.Localized(new LTimeLeft(season.endTime, isShort: true));
        ProgressBar.SetView();
        PassPanel.SetView(season);
        bool hasNews = data.CanUpdateRewards(season) || !season.CanCompleteAnyQuest && SeasonPass.InstanceReadonly.HasAnyRewards;
        ChooseTab(hasNews && SeasonPassIntroTutorial.Completed ? TabType.Awards : TabType.Tasks);
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.itemId != ItemId.None && stack.itemId == Season?.data.pointsItem.itemId ? ProgressBar : null;

    public void ChooseTab(TabType type)
    {
        _currentTab = _tabsContent[(int)type];
        foreach (var tab in _tabsContent)
        {
            Tabs[(int)tab.Type].IsChosen = tab == _currentTab;
            tab.Object.Active = tab == _currentTab;
        }
        if (Season is { } season)
            _currentTab.SetView(season, _screenData, isTabUpdate: false);
    }

    /// <summary>Opens the offer for the golden pass. After a purchase, shows how the golden awards are unlocked.</summary>
    public async Task TryBuyGoldenTicket()
    {
        if (Season is not { HasGoldenPass: false } season)
            return;
        var before = new ScreenData(LastHasPass: false, season.lastCompletedStage);
        using (Lock())
        {
            var opening = ScreenController.Screen<SeasonPassOfferScreen>().Show(screenType);
            await opening;
            Window.Object.Active = false;
            PurchaseResult? result;
            try
            {
                result = await opening.WaitForResult<SeasonPassOfferScreen, PurchaseResult?>();
            }
            finally
            {
                Window.Object.Active = true;
            }
            if (result == null)
                return;
            await result.Presented;
        }
        if (IsGone)
            return;
        ProgressBar.TryUpdateView();
        PassPanel.SetView(season);
        OpenAwardsTab();
        await PlayAnimation(leaving => RewardsTab.PlayUpdateAnimations(season, before, leaving));
    }

    /// <summary>Updates the award that the panel of the golden pass advertises.</summary>
    public void UpdateStand()
    {
        if (Season is { } season)
            PassPanel.Stand.SetData(season);
    }

    protected internal override Task OnOpen()
    {
        // The screen shows the progress of the tasks itself, so their widgets aren't needed.
        ProgressWidgets.Instance?.Hide();
        return base.OnOpen();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        if (pop)
            SkipAnimation();
        return base.OnDeactivate(pop);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneSeasonPass.CounterUpdated>(_ => UpdateCounters()));
        // OnChange isn't called if the season ends while another screen covers this one.
        OwnWhileEnabled(SeasonPass.Follow(TryFinish));
        UpdateCounters();
    }

    /// <summary>Creates the buttons of the tabs. The one of the awards has a badge with the number of available awards.</summary>
    Column CreateTabs()
    {
        var column = new Column { Gap = 8 };
        for (int i = 0; i < Tabs.Count; i++)
        {
            var type = (TabType)i;
            Tabs[i].Label.Localized(type switch { TabType.Tasks => Tasks, TabType.Awards => Awards, _ => PerksTab });
            Tabs[i].Clicked = () => TurnTo(type);
            column.Add(Tabs[i]);
        }
        Tabs[(int)TabType.Awards].Add(RewardsCounter.On(Anchor.TopLeft, 42, 16));
        return column;
    }

    /// <summary>Creates the framed picture of a street at dusk, with the contents of the tabs and the season's progress.</summary>
    ShapeImage CreateWalk() => new ShapeImage
    {
        Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 34, 6) { HasShadow = false },
        Children =
        [
            new Panel
            {
                With = [new ShapeImage { Shape = new DuskShape() }, new Mask()],
                Children =
                [
                    .. _tabsContent,
                    ProgressBar.Sized(720, 64).On(Anchor.Top, -70, HeaderY),
                    HintButton.On(Anchor.TopLeft, 54, HeaderY),
                    new Pill(56, _timer).In(Anchor.TopRight, new(0, 22, 24, 0))
                ]
            }.In(Anchor.Fill, new(12, 12, 12, 18))
        ]
    }.Sized(Width + 24, Height + 30);

    void OpenAwardsTab()
    {
        if (_currentTab != RewardsTab)
            ChooseTab(TabType.Awards);
    }

    /// <summary>Shows an award in the list of all stages.</summary>
    /// <param name="index">The index of the award's stage.</param>
    /// <param name="isGolden">Whether it is the golden award of the stage.</param>
    /// <param name="withArrow">True points an arrow at the award. False opens its tooltip.</param>
    Task ShowAward(int index, bool isGolden, bool withArrow)
    {
        OpenAwardsTab();
        return RewardsTab.ShowAward(index, isGolden, withArrow);
    }

    void OnChange()
    {
        if (Season is not { completed: false } season)
            return;
        PassPanel.SetView(season);
        UpdateCurrentTab().Forget();
    }

    void TryFinish()
    {
        if (!_isOver && Season is not { completed: false })
            Finish().Forget();
    }

    /// <summary>Closes the screen because the season has ended, and gives the player the remaining awards.</summary>
    async Task Finish()
    {
        _isOver = true;
        await PromoEnd.Close(this);
        if (IsGone)
            return;
        if (GameSceneSeasonPass.Get() is { } scene)
            await scene.FinishWithNotify();
    }

    void UpdateCounters() => RewardsCounter.SetCounter(GameSceneSeasonPass.Get()?.RewardsCount ?? 0);

    /// <summary>Updates the open tab, and animates its news. Then points at the award for which the screen was opened, if any.</summary>
    async Task UpdateCurrentTab()
    {
        if (Locked || IsWatched || ScreenController.Instance.Locked || Season is not { } season)
            return;
        if (_currentTab == TasksTab && TasksTab.CanFinishQuests(season))
            await FinishQuests(season);
        else if (_currentTab == RewardsTab && _screenData is { } news && news.CanUpdateRewards(season))
            await ShowNewStages(season, news);
        else
            _currentTab.SetView(season, _screenData, isTabUpdate: true);
        _screenData = null;
        var wanted = _wantedAward;
        _wantedAward = null;
        if (wanted != null && !IsGone)
            await ShowAward(wanted.index, wanted.isGolden, withArrow: true);
    }

    /// <summary>Gives the player the points of finished tasks, and animates them.</summary>
    async Task FinishQuests(SeasonPassProgress season)
    {
        var before = new ScreenData(season.HasGoldenPass, season.lastCompletedStage);
        await FinishReadyQuests();
        await PlayAnimation(leaving => ShowFinishedQuests(season, before, leaving));
    }

    /// <summary>Animates the stages that were completed since the player last saw them.</summary>
    async Task ShowNewStages(SeasonPassProgress season, ScreenData before)
    {
        if (season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        ProgressBar.SetView();
        await PlayAnimation(leaving => RewardsTab.PlayUpdateAnimations(season, before, leaving));
    }

    /// <summary>Animates how the points of finished tasks fly to the progress bar. If they complete a stage, animates it in the tab with the awards.</summary>
    async Task ShowFinishedQuests(SeasonPassProgress season, ScreenData before, CancellationToken leaving)
    {
        await TasksTab.PlayFinishQuestsAnimation(season, leaving);
        await ProgressBar.WaitComplete();
        if (leaving.IsCancellationRequested || IsGone || !before.CanUpdateRewards(season))
            return;
        _screenData ??= before;
        ChooseTab(TabType.Awards);
        await RewardsTab.PlayUpdateAnimations(season, _screenData, leaving);
    }

    /// <summary>Plays an animation of finished tasks, new stages or a new golden pass. Stops it if the player switches tabs or closes the screen.</summary>
    async Task PlayAnimation(Func<CancellationToken, Task> play)
    {
        bool isInterrupted = await _animation.Play(play);
        if (!isInterrupted || IsWatched || IsGone || Season is not { completed: false } season)
            return;
        // Shows the final state, because the animation has stopped halfway.
        ProgressBar.SetView();
        _currentTab.SetView(season, null, isTabUpdate: true);
    }

    void TurnTo(TabType tab)
    {
        SkipAnimation();
        ChooseTab(tab);
    }

    /// <summary>Interrupts the running animation, if any. The changes that it was showing count as seen.</summary>
    void SkipAnimation()
    {
        if (!IsWatched)
            return;
        _screenData = null;
        _wantedAward = null;
        _animation.Interrupt();
    }

    /// <summary>Asks the server to complete all finished tasks. The player then has their points, which the screen still has to animate.</summary>
    async Task FinishReadyQuests()
    {
        using var busy = Lock();
        await new SeasonPass.FinishReadyQuests();
        GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges();
    }

    /// <summary>The state of the season that the player saw last.</summary>
    /// <param name="LastHasPass">Whether the player had the golden pass.</param>
    /// <param name="LastCompletedStage">The last completed stage.</param>
    /// <param name="arrowData">The award that an arrow should point at, or null.</param>
    public sealed record ScreenData(bool LastHasPass, int LastCompletedStage, RewardItemArrowData? arrowData = null)
    {
        public bool CanUpdateRewards(SeasonPassProgress season) => season.HasGoldenPass != LastHasPass || season.lastCompletedStage != LastCompletedStage;
    }

    /// <summary>An award that an arrow should point at.</summary>
    /// <param name="index">The index of the award's stage.</param>
    /// <param name="isGolden">Whether it is the golden award of the stage.</param>
    public sealed record RewardItemArrowData(int index, bool isGolden);
}
