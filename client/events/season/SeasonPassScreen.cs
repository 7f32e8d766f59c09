using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

/// <summary>The main screen of a season, with its tasks, awards and perks.</summary>
/// <remarks>
/// Opens in the state that the player saw last. SeasonPassScreen.News.cs then animates what has changed. SeasonPassScreen.Purchase.cs sells the golden pass,
/// and <see cref="SeasonPassScreenCloser"/> closes the screen at the end of the season.
/// </remarks>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed partial class SeasonPassScreen : StallScreen, IScreenSetup<SeasonPassScreen.ScreenData>, IDropTargetProvider
{
    static readonly Lkey Tasks = "Tasks", Awards = "Awards", PerksTab = "Perks";

    readonly SeasonPassBaseTab[] _tabsContent;
    readonly SeasonPassPage _page;
    readonly SeasonPassAnimation _animation;

    /// <summary>The state that the player saw last, in which tabs open. Null once <see cref="UpdateCurrentTab"/> shows the changes since then.</summary>
    ScreenData? _lastSeen;

    public SeasonPassScreen() : base((LString)"", StallWindow.Events)
    {
        _animation = new(this);
        _tabsContent = [TasksTab, RewardsTab, new SeasonPassPerksTab { Button = new SideTab("luck", "").Localized(PerksTab) }];
        foreach (var tab in _tabsContent)
            tab.Button.Clicked = () => OnTabClick(tab);
        Tabs = [.. _tabsContent.Select(tab => tab.Button)];
        CurrentTab = TasksTab;
        _page = new(_tabsContent);
        Ticket = new(
            buy: () => TryBuyGoldenTicket().Forget(),
            show: award => ShowReward(award.index, award.isGolden, withArrow: false).Forget());
        PlaceParts();
        With = [new SeasonPassScreenCloser(this)];
        SubscribeWhenActive(OnChange).To<SeasonPass>().To<Quests>();
    }

    public enum TabType { Tasks = 0, Awards = 1, Perks = 2 }

    public override ScreenType screenType => ScreenType.SeasonPass;
    public SeasonPassBaseTab CurrentTab { get; private set; }
    public SeasonPassTasksTab TasksTab { get; } = new() { Button = new SideTab("quest", "").Localized(Tasks) };
    public SeasonPassRewardsTab RewardsTab { get; } = new() { Button = new SideTab("riverLantern", "").Localized(Awards) };

    /// <summary>The buttons of the tabs, in the order of <see cref="TabType"/>.</summary>
    public IReadOnlyList<SideTab> Tabs { get; }

    /// <summary>The number of awards that the player can take, shown at the tab.</summary>
    public NotifyCounter RewardsCounter { get; } = new();

    public SeasonPassMainProgress ProgressBar => _page.ProgressBar;
    public RoundButton HintButton => _page.HintButton;
    public SeasonPassTicketView Ticket { get; }

    /// <summary>Whether an animation of finished tasks, new stages or a new golden pass is running. The page and the ticket then ignore clicks.</summary>
    public bool IsWatched => _animation.IsRunning;

    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly?.progress;

    public async Task Setup(ScreenData data)
    {
        var season = Season!;
        _lastSeen = data;
        // SeasonPassLamplighter shows this picture. If it is loaded in advance, it is visible immediately.
        await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
        Title.Localized(season.data.caption);
        _page.SetData(season);
        Ticket.SetView(season);
        ChooseTab(GetFirstTab(season, data));
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.itemId != ItemId.None && stack.itemId == Season?.data.pointsItem.itemId ? ProgressBar : null;

    public void ChooseTab(SeasonPassBaseTab chosen)
    {
        CurrentTab = chosen;
        foreach (var tab in _tabsContent)
            tab.Button.IsChosen = tab.Object.Active = tab == chosen;
        if (Season is { } season)
            chosen.SetView(season, _lastSeen, isTabUpdate: false);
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
            Ticket.Stand.SetData(season);
    }

    // The screen shows the progress of the tasks itself, so their widgets aren't needed.
    protected override void OnOpening() => ProgressWidgets.Instance?.Hide();

    protected internal override Task OnDeactivate(bool pop)
    {
        if (pop)
            _animation.Interrupt();
        return base.OnDeactivate(pop);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneSeasonPass.CounterUpdated>(_ => UpdateCounters()));
        UpdateCounters();
    }

    /// <summary>Returns the tab with which the screen opens: the awards if some are new, or if some can be taken and no task is finished or outdated.</summary>
    SeasonPassBaseTab GetFirstTab(SeasonPassProgress season, ScreenData lastSeen)
    {
        bool hasNewAwards = lastSeen.CanUpdateRewards(season);
        bool canOnlyTakeAwards = SeasonPass.InstanceReadonly.HasAnyRewards && !season.CanCompleteAnyQuest;
        // The tutorial begins with the tasks.
        return SeasonPassIntroTutorial.Completed && (hasNewAwards || canOnlyTakeAwards) ? RewardsTab : TasksTab;
    }

    /// <summary>Places the tabs' buttons and the panel of the golden pass on the left, and the page on the right.</summary>
    void PlaceParts()
    {
        const float left = 20;
        Window.Rect.Size = new(1660, 930);
        RewardsTab.Button.Add(RewardsCounter.On(Anchor.TopLeft, 42, 16));
        Content.Add(
            new Column { Gap = 8, Children = [.. Tabs] }.In(Anchor.TopLeft, new(left, 0, 0, 0)),
            // The tabs' buttons and the close button aren't in the group, so they also work during animations.
            new Panel
            {
                With = [_animation.Group],
                Children = [_page.In(Anchor.BottomRight, new(0, 0, 8, 4)), Ticket.In(Anchor.BottomLeft, new(left, 0, 0, 22))]
            }.In(Anchor.Fill));
    }

    void OnTabClick(SeasonPassBaseTab tab)
    {
        _animation.Interrupt();
        ChooseTab(tab);
    }

    void OpenAwardsTab()
    {
        if (CurrentTab != RewardsTab)
            ChooseTab(RewardsTab);
    }

    void UpdateCounters() => RewardsCounter.SetCounter(GameSceneSeasonPass.Get()?.RewardsCount ?? 0);

    /// <summary>The state of the season that the player saw last.</summary>
    /// <param name="arrowData">The award at which an arrow points when the screen has opened, or null.</param>
    public sealed record ScreenData(bool LastHasPass, int LastCompletedStage, RewardItemArrowData? arrowData = null)
    {
        public ScreenData(SeasonPassProgress season) : this(season.HasGoldenPass, season.lastCompletedStage) { }

        /// <summary>Returns whether stages or the golden pass are new to the player.</summary>
        public bool CanUpdateRewards(SeasonPassProgress season) => season.HasGoldenPass != LastHasPass || season.lastCompletedStage != LastCompletedStage;
    }

    public sealed record RewardItemArrowData(int index, bool isGolden);
}
