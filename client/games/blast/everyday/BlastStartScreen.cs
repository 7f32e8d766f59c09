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
    const float AvaniHeight = 740;

    static readonly Lkey Goals = "Goals", Awards = "Awards", Start = "Start";

    readonly Panel _truckContainer = new() { With = [new TouchArea()] };

    /// <summary>Shows the small portrait of Avani until the picture of the whole person is loaded.</summary>
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), AvaniHeight);

    /// <summary>Marks the button for the rewards if it leads to rewards that the player hasn't looked at yet.</summary>
    readonly NotifyMark _rewardsNotify = new();
    readonly ResourceCount _ruby, _tickets;

    /// <summary>The same truck twice: with the goals of the next round, and with its possible rewards. Only one of them is visible.</summary>
    GoalTruck? _goals, _rewards;

    BlastRewardView[] _rewardViews = [];

    /// <summary>The ticket that pays for the next round. Null if the player has enough energy, or no ticket.</summary>
    ItemStack? _ticketToPay;

    public BlastStartScreen()
    {
        SubscribeWhenActive(UpdateCost).To<Inventory>();
        var yard = GlobalConfigs.Instance.slots.garbageTruck;
        var greeting = Lettering.Sentence("", 30).Localized(yard.unlockDesc);
        greeting.MaxWidth = 300;
        _ruby = new(ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1), 158);
        _tickets = new(ItemStack.Ticket(BlastData.EnergyTicketId, 1), 158);
        GoalsButton.Clicked = () => ShowGoals(pop: true);
        RewardsButton.Clicked = ShowRewards;
        StartButton.Clicked = () => OnClickStart().Forget();
        Cross = RoundButton.Close(Close);
        var counters = new Row { Gap = 48, Align = new(1, .5f), Children = [new BlastEnergyCount(), _tickets, _ruby] };
        Sheet.Add(
            new TitleBoard("", 48, 340).Localized(yard.caption).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _avani.OnFoot(300, 1010),
            new Bubble(greeting) { TailFrom = new(.5f, 0) }.Over(285, 262),
            CreateTruckWithButtons().In(Anchor.TopLeft, new(640, 130, 0, 0)),
            DailyView.Sized(540, 856).In(Anchor.TopLeft, new(1300, 176, 0, 0)),
            counters.Sized(height: 64).In(Anchor.TopRight, new(0, 32, 108, 0)),
            Cross.In(Anchor.TopRight, new(0, 26, 22, 0)));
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
        ShowGoals(pop: false);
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

    /// <summary>Creates the truck, the buttons above it that switch between goals and rewards, and the one on it that starts the round.</summary>
    Panel CreateTruckWithButtons() => new Panel
    {
        Children =
        [
            new Row { Gap = 16, Children = [GoalsButton.Sized(222, 84), RewardsButton.Sized(222, 84)] }.In(Anchor.Top),
            _rewardsNotify.On(Anchor.TopRight, 40, 6),
            _truckContainer.Sized(520, 824).In(Anchor.Bottom),
            StartButton.Sized(492, 126).In(Anchor.Bottom)
        ]
    }.Sized(520, 900);

    void FillTruck()
    {
        _goals.DestroyObject();
        _rewards.DestroyObject();
        string plate = BlastProgressPanelView.Round[Blast.InstanceReadonly.plays + 1].ToString();
        _goals = Level == null ? new(plate) : CreateTruck(Level);

        ItemStack[] rewards = [.. BlastData.Instance.GetRewardChest()?.PossibleReward.Where(stack => stack.IsAnyItem).DistinctBy(stack => stack.itemId) ?? []];
        _rewards = new GoalTruck(plate, [.. rewards.Select(stack => stack.GetIcon())]);
        _rewardViews = [.. _rewards.Crates.Zip(rewards, (crate, stack) => new BlastRewardView(crate, stack))];
        _truckContainer.Add(_goals.In(Anchor.TopLeft), _rewards.In(Anchor.TopLeft));
    }

    static GoalTruck CreateTruck(BlastLevel level) => BlastProgressView.CreateTruck(level, Blast.InstanceReadonly.plays + 1, BlastProgressView.Type.Goal);

    /// <summary>Shows the goals of the next round.</summary>
    /// <param name="pop">Whether to animate the crates, because the player has clicked the button.</param>
    void ShowGoals(bool pop)
    {
        var seen = Storage.Player().seenRewards;
        bool hasNewRewards = _rewardViews.Any(view => !seen.Contains(view.Stack.itemId));
        _rewardsNotify.SetActive(NotifyMark.Type.Exclamation, hasNewRewards && Modules.Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast));
        Choose(isGoals: true, pop);
    }

    /// <summary>Shows the possible rewards of the next round. From now on, they count as seen.</summary>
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
        Choose(isGoals: false, pop: true);
    }

    void Choose(bool isGoals, bool pop)
    {
        _goals?.Object.Active = isGoals;
        _rewards?.Object.Active = !isGoals;
        GoalsButton.Tone = isGoals ? Tone.Honey : Tone.Milk;
        RewardsButton.Tone = isGoals ? Tone.Milk : Tone.Honey;
        if (!pop)
            return;
        var truck = isGoals ? _goals : _rewards;
        foreach (var crate in truck?.Crates ?? [])
            crate.Pop();
    }

    /// <summary>Shows the cost: energy or, if there isn't enough, a ticket. Without either, shows how much energy the player has and needs.</summary>
    void UpdateCost()
    {
        if (Locked || Level is not { } level)
            return;
        var cost = level.LevelCost;
        bool hasEnergy = level.IsWon || Inventory.InstanceReadonly.Enough(cost);
        var ticket = SharedUtils.GetTicketCost(cost);
        bool paysWithTicket = !hasEnergy && ticket.exists && Inventory.InstanceReadonly.Enough(ticket);
        _ticketToPay = paysWithTicket ? ticket : null;
        StartButton.Icon = (paysWithTicket ? ticket : cost).GetIcon();
        StartButton.Price = hasEnergy || paysWithTicket ? $"{cost.amount}" : $"{Inventory.InstanceReadonly.blastEnergy}/{cost.amount}";
        _tickets.Object.Active = Inventory.InstanceReadonly.Count(ItemStack.Ticket(BlastData.EnergyTicketId, 1)) > 0;
    }

    async Task OnClickStart()
    {
        if (Level is not { } level)
            return;
        // The lock ignores a second click, which would pay again or start another round.
        using (Lock())
        {
            bool isPaid = _ticketToPay is not { } ticket || await TryBuyEnergy(level, ticket);
            if (!isPaid)
                return;
        }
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

    static Task<bool> TryBuyEnergy(BlastLevel level, ItemStack ticket) => UserGlobal.SendRequestIfEnough(
        [ticket], new Inventory.Buy { stacks = [level.LevelCost], location = LocationType.Blast, useTicket = true }, LocationType.Blast);
}
