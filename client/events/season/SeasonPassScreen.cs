using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>The season: its tasks, the road of lamps with their awards, and the perks.</summary>
public sealed class SeasonPassScreen : StallScreen, IScreenSetup<SeasonPassScreen.ScreenData>, IDropTargetProvider
{
    const float Left = 306, Width = 1306, Height = 780;

    static readonly Lkey Tasks = "Tasks";
    static readonly Lkey Awards = "Awards";
    static readonly Lkey PerksTab = "Perks";
    static readonly Lkey<(int, int)> OfNoUse = "This is of use from level [0] on. Take [1] diamonds instead?";
    static readonly Lkey TakeDiamonds = "Take diamonds";
    static readonly Lkey Wait = "Wait";

    readonly SideTab[] _tabs = [new("quest", ""), new("riverLantern", ""), new("luck", "")];
    readonly UIComponent[] _tabsContent;
    readonly SeasonPassPerksTab _perksTab = new();
    readonly SeasonPassTicketView _ticket;
    readonly NotifyCounter _rewardsCounter = new();
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly MessageTooltip _tooltip = new();
    TabType _current;
    RewardItemArrowData? _arrowData;
    bool _isPlaying;

    public SeasonPassScreen() : base((LString)"", StallWindow.Events)
    {
        Window.Rect.Size = new(1660, 930);
        TasksTab = new(Width);
        RewardsTab = new(view => OnClickAward(view).Forget());
        _tabsContent = [TasksTab, RewardsTab, _perksTab];
        _ticket = new(() => TryBuyGoldenTicket().Forget());
        var frame = new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 34, 6) { HasShadow = false } }.At(Left - 12, -12, Width + 24, Height + 30);
        var walk = new Panel { With = [new ShapeImage { Shape = new DuskShape() }, new Mask()] }.At(12, 12, Width, Height);
        frame.Add(walk);
        walk.Add([.. _tabsContent, ProgressBar.At((Width - 720) / 2 - 70, 20, 720, 64), new Pill(56, _timer) { Rect = { Anchor = Anchor.TopRight, Position = new(-24, -22) } }]);
        for (int i = 0; i < _tabs.Length; i++)
        {
            var tab = (TabType)i;
            _tabs[i].Label.Localized(i switch { 0 => Tasks, 1 => Awards, _ => PerksTab });
            _tabs[i].Clicked = () => ChooseTab(tab);
            Content.Add(_tabs[i].At(20, i * 122, 268, 114));
        }
        Content.Add(_rewardsCounter.Around(62, 138), frame, _ticket.At(20, 376, 262, 404), _tooltip);
        SubscribeWhenActive(UpdateCurrentTab).To<SeasonPass>().To<Quests>().To<Inventory>();
    }

    public enum TabType
    {
        Tasks = 0,
        Awards = 1,
        Perks = 2,
    }

    public override ScreenType screenType => ScreenType.SeasonPass;

    public SeasonPassTasksTab TasksTab { get; }

    public SeasonPassRewardsTab RewardsTab { get; }

    public SeasonPassMainProgress ProgressBar { get; } = new();

    /// <summary>The golden side.</summary>
    public UIComponent PassPanel => _ticket;

    public IReadOnlyList<SideTab> Tabs => _tabs;

    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly.progress;

    public async Task Setup(ScreenData data)
    {
        var season = Season!;
        RewardsTab.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");
        Title.Localized(season.data.caption);
        _timer.Localized(new LTimeLeft(season.endTime, isShort: true));
        _arrowData = data.arrowData;
        RewardsTab.SetView(season, Math.Min(data.LastCompletedStage, season.lastCompletedStage));
        RewardsTab.ScrollToReady(season);
        bool hasNews = season.lastCompletedStage > RewardsTab.LitStage || SeasonPass.InstanceReadonly.HasAnyRewards && !season.CanCompleteAnyQuest;
        ChooseTab(_arrowData != null || hasNews && Corvane.Tutorials.SeasonPassIntroTutorial.Completed ? TabType.Awards : TabType.Tasks);
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.itemId != ItemId.None && stack.itemId == Season?.data.pointsItem.itemId ? ProgressBar : null;

    /// <summary>The store asks for the money.</summary>
    public async Task TryBuyGoldenTicket()
    {
        if (Season is not { HasGoldenPass: false, data.simpleOffer: { } offer })
            return;
        await IAPManager.Instance.BuyProductId(new() { id = offer.itemId, location = LocationType.SeasonPass });
    }

    public void ChooseTab(TabType type)
    {
        _current = type;
        for (int i = 0; i < _tabs.Length; i++)
        {
            _tabs[i].IsChosen = i == (int)type;
            _tabsContent[i].Object.Active = i == (int)type;
        }
        UpdateCurrentTab();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            await PlayNews();
    }

    /// <summary>While something is being shown, the views wait for it.</summary>
    void UpdateCurrentTab()
    {
        if (Season is not { completed: false } season)
        {
            if (opened)
                Close();
            return;
        }
        _ticket.SetView(season);
        _rewardsCounter.SetCounter(season.GetAvailableAwards().Count());
        if (!DropSystem.Active)
            ProgressBar.SetView();
        if (_isPlaying)
            return;
        if (_current == TabType.Tasks)
            TasksTab.SetView(season);
        else if (_current == TabType.Awards)
            RewardsTab.SetView(season, RewardsTab.LitStage);
        else
            _perksTab.SetView(season);
    }

    /// <summary>Hands in what is done, lets its points fly, and lights the lamps that they pay for.</summary>
    async Task PlayNews()
    {
        if (_isPlaying || Season is not { } season)
            return;
        _isPlaying = true;
        try
        {
            using var busy = Lock();
            if (season.CanCompleteAnyQuest)
            {
                if (_current != TabType.Tasks)
                    TasksTab.SetView(season);
                var done = TasksTab.Ready.Select(card => (card.RewardPlace, card.Quest!.data.awards)).ToArray();
                await new SeasonPass.FinishReadyQuests();
                var place = Rect.ScreenAt(.5f, .5f);
                foreach (var (card, awards) in done)
                    DropSystem.Drop(awards, _current == TabType.Tasks ? card : place, this, skipWaiting: true);
                await DropSystem.WaitComplete();
            }
            ProgressBar.SetView();
            if (season.lastCompletedStage > RewardsTab.LitStage)
            {
                ChooseTab(TabType.Awards);
                await RewardsTab.PlayStageChange(season);
                RewardsTab.ScrollToReady(season);
            }
            if (GameSceneSeasonPass.Get() is { } scene)
                scene.SeenStage = season.lastCompletedStage;
            if (_arrowData is { } wanted)
                await RewardsTab.ShowAward(wanted.index, wanted.isGolden);
            _arrowData = null;
        }
        finally
        {
            _isPlaying = false;
        }
        UpdateCurrentTab();
    }

    async Task OnClickAward(SeasonPassAwardView view)
    {
        var data = view.Data;
        if (Locked || _isPlaying || Season is not { } season)
            return;
        if (!data.CanTakeAward)
        {
            _tooltip.Show(view.Rect, data.perk is { } perk ? PerkViewData.GetDescription(perk, data.perkLevel) : data.award.GetName());
            return;
        }
        using var busy = Lock();
        var stack = data.award;
        if (!season.IsAwardAvailable(data.index, data.isGold))
        {
            int cash = season.data.awardsData.awards[data.index].Get(data.isGold).cashCompensation;
            if (await MessageBoxPopup.ShowDialog(OfNoUse[(ItemsMap.Instance.GetLevel(stack.itemId), cash)], TakeDiamonds, Wait) != MessageBoxPopup.ButtonIds.Ok)
                return;
            stack = ItemStack.Cash(cash);
        }
        await new SeasonPass.GetAward { index = data.index, isGolden = data.isGold };
        DropSystem.Drop([stack], view.Rect.ScreenAt(.5f, .5f), this);
    }

    /// <param name="LastCompletedStage">The last lamp that the player has seen burn.</param>
    /// <param name="arrowData">An award to point at.</param>
    public sealed record ScreenData(int LastCompletedStage, RewardItemArrowData? arrowData = null);

    /// <param name="index">Its stage.</param>
    /// <param name="isGolden">Its side.</param>
    public sealed record RewardItemArrowData(int index, bool isGolden);
}
