using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>The start screen of the sorting yard. It shows the goals and possible rewards of the next round, and the rewards of the day.</summary>
/// <remarks>After each round, the screen opens again and shows what has changed.</remarks>
public sealed partial class BlastStartScreen : YardScreen<bool>, IScreenSetup, IScreenSetup<BlastEcoScreen.GameResult?>, IBlastLevelProvider
{
    const float TruckLeft = 640, TruckTop = 206, AvaniHeight = 740;

    static readonly Lkey Goals = "Goals", Awards = "Awards", Start = "Start";

    readonly Panel _truckContainer = new() { With = [new TouchArea()] };
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), AvaniHeight);
    readonly NotifyMark _rewardsNotify = new();
    readonly ResourceCount _ruby, _tickets;
    GoalTruck? _goals, _rewards;
    BlastRewardView[] _rewardViews = [];
    ItemStack _ticketCost;
    bool _useTicket;

    public BlastStartScreen()
    {
        SubscribeWhenActive(UpdateCost).To<Inventory>();
        var yard = GlobalConfigs.Instance.slots.garbageTruck;
        var greeting = Lettering.Sentence("", 30).Localized(yard.unlockDesc);
        greeting.MaxWidth = 300;
        _ruby = new(ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1), 158);
        _tickets = new(ItemStack.Ticket(BlastData.EnergyTicketId, 1), 158);
        GoalsButton.Clicked = () => ShowGoals();
        RewardsButton.Clicked = ShowRewards;
        StartButton.Clicked = () => OnClickStart().Forget();
        Cross = RoundButton.Close(Close);
        Sheet.Add(
            new TitleBoard("", 48, 340).Localized(yard.caption).At(32, 22),
            _avani.OnFoot(300, 1010),
            new Bubble(greeting) { TailFrom = new(.5f, 0) }.Over(285, 262),
            GoalsButton.At(TruckLeft + 30, 130, 222, 84),
            RewardsButton.At(TruckLeft + 268, 130, 222, 84),
            _rewardsNotify.At(TruckLeft + 480, 136),
            _truckContainer.At(TruckLeft, TruckTop, 520, 824),
            StartButton.At(TruckLeft + 14, TruckTop + 698, 492, 126),
            DailyView.At(1300, 176, 540, 856),
            new Panel { With = [new Row { Gap = 48, Align = new(1, .5f) }], Children = [new BlastEnergyCount(), _tickets, _ruby] }.At(1012, 32, 800, 64),
            Cross.At(1826, 26));
    }

    public override ScreenType screenType => ScreenType.Blast;

    public BlastLevel? Level { get; private set; }

    public BlastDailyView DailyView { get; } = new();

    public BlockButton GoalsButton { get; } = new BlockButton(Tone.Honey) { FontSize = 34 }.Localized(Goals);

    public BlockButton RewardsButton { get; } = new BlockButton(Tone.Milk) { FontSize = 34 }.Localized(Awards);

    public BlockButton StartButton { get; } = new BlockButton(Tone.Leaf, radius: 34) { FontSize = 52 }.Localized(Start);

    public RoundButton Cross { get; }

    /// <summary>Whether one of the first two tutorials of the sorting yard is in progress. The daily rewards are hidden during that time.</summary>
    public static bool TutorInProgress => Modules.Tutorial.InstanceReadonly.AnyInProgress(TutorialId.Blast, TutorialId.BlastChest);

    public Task Setup() => Setup(null);

    /// <param name="gameResult">The result of the round that has just ended, or null if no round was played.</param>
    public async Task Setup(BlastEcoScreen.GameResult? gameResult)
    {
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
        if (gameResult == null)
            await new Blast.UpdateRewards { timezone = GameTime.timezone };
        HoldBack(gameResult);
        Level = Blast.InstanceReadonly.level;
        StartButton.Enabled = Level != null;
        UpdateCost();
        FillTruck();
        DailyView.Setup(locked: _unlockReward != null, previous: gameResult?.levelReward != null);
        DailyView.Object.Active = !TutorInProgress;
        _ruby.Object.Active = !TutorInProgress && Blast.InstanceReadonly.DailyUnlocked;
        ShowGoals(setup: true);
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        Welcome().Forget();
    }

    protected internal override async Task OnClose()
    {
        Storage.Player().day = Today;
        EndFlights();
        await base.OnClose();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateCost()));
    }

    /// <summary>Tells the player if a round was lost because the program was closed, then starts the tutorial if it is due.</summary>
    async Task Welcome()
    {
        await BlastEcoScreen.ShowLossMessage();
        if (!IsDestroyed && opened)
            await BlastTutorial.TryStart();
    }

    void FillTruck()
    {
        _goals.DestroyObject();
        _rewards.DestroyObject();
        string plate = BlastProgressPanelView.Round[Blast.InstanceReadonly.plays + 1].ToString();
        _goals = Level == null ? new(plate) : CreateTruck(Level);

        ItemStack[] rewards = [.. BlastData.Instance.GetRewardChest()?.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId) ?? []];
        _rewards = new GoalTruck(plate, [.. rewards.Select(stack => stack.GetIcon())]);
        _rewardViews = [.. _rewards.Crates.Zip(rewards, (crate, stack) => new BlastRewardView(crate, stack))];
        _truckContainer.Add(_goals.At(0, 0), _rewards.At(0, 0));
    }

    static GoalTruck CreateTruck(BlastLevel level) => BlastProgressView.CreateTruck(level, Blast.InstanceReadonly.plays + 1, BlastProgressView.Type.Goal);

    void ShowGoals(bool setup = false)
    {
        var seen = Storage.Player().seenRewards;
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation,
            Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast) && _rewardViews.Any(view => !seen.Contains(view.Stack.itemId)));
        Choose(_goals, GoalsButton, pop: !setup);
    }

    void ShowRewards()
    {
        var seen = Storage.Player().seenRewards;
        foreach (var view in _rewardViews)
        {
            bool isNew = !seen.Contains(view.Stack.itemId);
            view.SetNew(isNew);
            if (isNew)
                seen.Add(view.Stack.itemId);
        }
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, false);
        Choose(_rewards, RewardsButton, pop: true);
    }

    void Choose(GoalTruck? truck, BlockButton button, bool pop)
    {
        _goals?.Object.Active = truck == _goals;
        _rewards?.Object.Active = truck == _rewards;
        GoalsButton.Tone = button == GoalsButton ? Tone.Honey : Tone.Milk;
        RewardsButton.Tone = button == RewardsButton ? Tone.Honey : Tone.Milk;
        foreach (var crate in pop ? truck?.Crates ?? [] : [])
            crate.Pop();
    }

    /// <summary>Shows the cost: energy or, if there isn't enough, a ticket. Without either, shows how much energy the player has and needs.</summary>
    void UpdateCost()
    {
        if (Locked || Level is not { } level)
            return;
        var cost = level.LevelCost;
        bool hasEnergy = level.IsWon || Inventory.InstanceReadonly.Enough(cost);
        _ticketCost = SharedUtils.GetTicketCost(cost);
        _useTicket = !hasEnergy && _ticketCost.exists && Inventory.InstanceReadonly.Enough(_ticketCost);
        StartButton.Icon = (_useTicket ? _ticketCost : cost).GetIcon();
        StartButton.Price = hasEnergy || _useTicket ? $"{cost.amount}" : $"{Inventory.InstanceReadonly.blastEnergy}/{cost.amount}";
        _tickets.Object.Active = Inventory.InstanceReadonly.Count(ItemStack.Ticket(BlastData.EnergyTicketId, 1)) > 0;
    }

    async Task OnClickStart()
    {
        if (Level is not { } level)
            return;
        // The lock ignores a second click, which would pay again or start another round.
        using (Lock())
            if (_useTicket && !await TryBuyEnergyForTicket(level))
                return;
        using var world = WorldController.Instance!.Lock();
        using var tutorialLock = TutorialSystem.Lock(TutorialGroup.Blast);
        using var quiet = AutoScreenSystem.Lock();
        using var yard = YardBackdrop.Show(PrepareTransition(level));
        Close();
        await this;
        await StartGame(level);
    }

    /// <summary>Prepares the animation in which the truck and Avani move from this screen to their positions on the screen of the round.</summary>
    /// <returns>Null if energy is missing, or if the round was already won but interrupted before its end.</returns>
    YardTransition? PrepareTransition(BlastLevel level)
    {
        if (level.IsWon || !Inventory.InstanceReadonly.Enough(level.LevelCost))
            return null;
        var transition = new YardTransition();
        Object.Scene!.Add(transition);
        transition.Rect.LayoutNow();
        transition.Add(_goals!.Object.Active ? _goals : _rewards!, CreateTruck(level));
        if (BlastScreen.HasHelper)
            transition.Add(_avani, new Figure(_avani.Person, AvaniHeight));
        return transition;
    }

    Task<bool> TryBuyEnergyForTicket(BlastLevel level) => UserGlobal.SendRequestIfEnough(
        [_ticketCost], new Inventory.Buy { stacks = [level.LevelCost], location = LocationType.Blast, useTicket = true }, LocationType.Blast);
}
