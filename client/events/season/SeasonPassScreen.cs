using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of a season, with its tasks, awards and perks.</summary>
/// <remarks>
/// Opens in the state that the player saw last. <see cref="OnChange"/>, which is also called when the screen has opened, then lets
/// <see cref="SeasonPassNews"/> animate what has changed.
/// </remarks>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassScreen : StallScreen, IScreenSetup<SeasonPassScreen.ScreenData>, IDropTargetProvider
{
    const float Width = 1306, Height = 780;

    /// <summary>The distance from the top of the tabs' contents to the middle of the progress bar and the button beside it.</summary>
    const float HeaderY = 52;

    static readonly Lkey Tasks = "Tasks";
    static readonly Lkey Awards = "Awards";
    static readonly Lkey PerksTab = "Perks";

    readonly SeasonPassBaseTab[] _tabsContent;
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly SeasonPassNews _news;
    bool _isOver;

    /// <summary>The state that the player saw last. Null as soon as <see cref="SeasonPassNews"/> animates the changes since then.</summary>
    ScreenData? _lastSeen;

    public SeasonPassScreen() : base((LString)"", StallWindow.Events)
    {
        Window.Rect.Size = new(1660, 930);
        _tabsContent = [TasksTab, RewardsTab, new SeasonPassPerksTab()];
        CurrentTab = TasksTab;
        PassPanel = new(() => TryBuyGoldenTicket().Forget(), award => ShowReward(award.index, award.isGolden, withArrow: false).Forget());
        HintButton = new RoundButton(Tone.Sky, "help", 32) { With = [UIButton.Open<SeasonPassTipScreen>()] };
        // The tabs and the close button aren't on the page, so they also work during animations.
        var page = new CanvasGroup();
        _news = new(this, page);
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

    public SeasonPassBaseTab CurrentTab { get; private set; }

    public SeasonPassTasksTab TasksTab { get; } = new();

    public SeasonPassRewardsTab RewardsTab { get; } = new();

    public SeasonPassMainProgress ProgressBar { get; } = new();

    /// <summary>Whether finished tasks, new stages or a new golden pass are being animated. Meanwhile, only the tabs and the close button work.</summary>
    public bool IsWatched => _news.IsRunning;

    /// <summary>The number of awards that the player can take, shown at the tab.</summary>
    public NotifyCounter RewardsCounter { get; } = new();

    public RoundButton HintButton { get; }
    public SeasonPassTicketView PassPanel { get; }

    /// <summary>The buttons of the tabs, indexed by <see cref="TabType"/>.</summary>
    public IReadOnlyList<SideTab> Tabs { get; } =
        [new SideTab("quest", "").Localized(Tasks), new SideTab("riverLantern", "").Localized(Awards), new SideTab("luck", "").Localized(PerksTab)];

    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly?.progress;

    /// <summary>Opens the tab with the awards if one is new or can be taken, unless tasks are finished. Otherwise, opens the tab with the tasks.</summary>
    public async Task Setup(ScreenData data)
    {
        var season = Season!;
        _lastSeen = data;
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
        CurrentTab = _tabsContent[(int)type];
        foreach (var tab in _tabsContent)
        {
            Tabs[(int)tab.Type].IsChosen = tab == CurrentTab;
            tab.Object.Active = tab == CurrentTab;
        }
        if (Season is { } season)
            CurrentTab.SetView(season, _lastSeen, isTabUpdate: false);
    }

    /// <summary>Opens the offer for the golden pass. After a purchase, shows how the golden awards are unlocked.</summary>
    public async Task TryBuyGoldenTicket()
    {
        if (Season is not { HasGoldenPass: false } season)
            return;
        var before = new ScreenData(LastHasPass: false, season.lastCompletedStage);
        bool hasBought = await OfferPass();
        if (!hasBought || IsDestroyed || Profile.current == null)
            return;
        ProgressBar.TryUpdateView();
        PassPanel.SetView(season);
        OpenAwardsTab();
        await _news.ShowAwards(season, before);
    }

    /// <summary>Shows an award in the list of all stages.</summary>
    /// <param name="withArrow">True points an arrow at the award. False opens its tooltip.</param>
    public Task ShowReward(int index, bool isGolden, bool withArrow)
    {
        OpenAwardsTab();
        return RewardsTab.ShowAward(index, isGolden, withArrow);
    }

    /// <summary>Updates the award that the panel of the golden pass advertises.</summary>
    public void UpdateStand()
    {
        if (Season is { } season)
            PassPanel.Stand.SetData(season);
    }

    protected override void OnOpening()
    {
        // The screen shows the progress of the tasks itself, so their widgets aren't needed.
        ProgressWidgets.Instance?.Hide();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        if (pop)
            _news.Skip();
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

    /// <summary>Adds the buttons of the tabs to a column. The one of the awards has a badge with the number of available awards.</summary>
    Column CreateTabs()
    {
        var column = new Column { Gap = 8 };
        for (int i = 0; i < Tabs.Count; i++)
        {
            var type = (TabType)i;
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

    /// <summary>Opens the offer for the golden pass. The window is hidden until the player has decided.</summary>
    /// <returns>True if the player has bought the pass and has seen what the purchase contains.</returns>
    async Task<bool> OfferPass()
    {
        using var busy = Lock();
        var opening = ScreenController.Screen<SeasonPassOfferScreen>().Show(screenType);
        await opening;
        Window.Object.Active = false;
        PurchaseResult? result;
        using (new Finally(() => Window.Object.Active = true))
            result = await opening.WaitForResult<SeasonPassOfferScreen, PurchaseResult?>();
        if (result == null)
            return false;
        await result.Presented;
        return true;
    }

    void OpenAwardsTab()
    {
        if (CurrentTab != RewardsTab)
            ChooseTab(TabType.Awards);
    }

    void OnChange()
    {
        if (Season is not { completed: false } season)
            return;
        PassPanel.SetView(season);
        bool isBusy = Locked || IsWatched || ScreenController.Instance.Locked;
        if (!isBusy)
            ShowNews(season).Forget();
    }

    async Task ShowNews(SeasonPassProgress season)
    {
        var before = Utils.Take(ref _lastSeen);
        try
        {
            await _news.UpdateCurrentTab(season, before);
        }
        catch
        {
            // The request for finished tasks has failed. The next change shows the news again.
            _lastSeen ??= before;
            throw;
        }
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
        if (IsDestroyed || Profile.current == null)
            return;
        if (GameSceneSeasonPass.Get() is { } scene)
            await scene.FinishWithNotify();
    }

    void UpdateCounters() => RewardsCounter.SetCounter(GameSceneSeasonPass.Get()?.RewardsCount ?? 0);

    void TurnTo(TabType tab)
    {
        _news.Skip();
        ChooseTab(tab);
    }

    /// <summary>The state of the season that the player saw last.</summary>
    public sealed record ScreenData(bool LastHasPass, int LastCompletedStage, RewardItemArrowData? arrowData = null)
    {
        public bool CanUpdateRewards(SeasonPassProgress season) => season.HasGoldenPass != LastHasPass || season.lastCompletedStage != LastCompletedStage;
    }

    public sealed record RewardItemArrowData(int index, bool isGolden);
}
