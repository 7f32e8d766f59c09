using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>The start screen of the sorting yard. It shows the goals and possible rewards of the next round, and the rewards of the day.</summary>
/// <remarks>
/// After each round, the screen opens again and shows what has changed. BlastStartScreen.Round.cs plays the round and animates its rewards.
/// BlastStartScreen.Truck.cs shows the goals and possible rewards.
/// </remarks>
public sealed partial class BlastStartScreen : YardScreen<bool>, IScreenSetup, IScreenSetup<BlastEcoScreen.GameResult?>, IBlastLevelProvider
{
    const float AvaniHeight = 740;

    static readonly Lkey Goals = "Goals", Awards = "Awards", Start = "Start";

    /// <summary>Shows the small portrait of Avani until the picture of the whole person is loaded.</summary>
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), AvaniHeight);

    readonly ResourceCount _ruby, _tickets;

    /// <summary>The ticket that pays for the next round. Null if the player has enough energy, or no ticket.</summary>
    /// <remarks>Chosen together with the price on the start button, so that a click always pays what the button shows.</remarks>
    ItemStack? _ticketToPay;

    public BlastStartScreen()
    {
        SubscribeWhenActive(UpdateCost).To<Inventory>();
        var yard = GlobalConfigs.Instance.slots.garbageTruck;
        var greeting = Lettering.Sentence("", 30).Localized(yard.unlockDesc).WrappedAt(300);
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

    /// <summary>Whether new daily rewards can be won, because a new day has begun since the player last closed this screen.</summary>
    public static bool HasNewDaily => Blast.InstanceReadonly.DailyUnlocked && GameTime.CorrectPastDay(Storage.Player().day) < Today;

    static int Today => GameTime.CurrentDay(GameTime.timezone);

    public Task Setup() => Setup(null);

    /// <param name="gameResult">The result of the round that has just ended, or null if no round was played.</param>
    public async Task Setup(BlastEcoScreen.GameResult? gameResult)
    {
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
        if (gameResult == null)
            await new Blast.UpdateRewards { timezone = GameTime.timezone };
        // This comes first, so that the counters don't show the round's rewards yet.
        HoldBack(gameResult);
        Level = Blast.InstanceReadonly.level;
        StartButton.Enabled = Level != null;
        UpdateCost();
        FillTruck();
        bool hasWon = gameResult?.levelReward != null;
        DailyView.Setup(locked: _unlockReward != null, previous: hasWon);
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

    /// <summary>Chooses whether energy or a ticket pays for the round. Without either, shows how much energy the player has and needs.</summary>
    void UpdateCost()
    {
        if (Locked || Level is not { } level)
            return;
        var cost = level.LevelCost;
        var ticket = SharedUtils.GetTicketCost(cost);
        // A round that was won before a restart was already paid for.
        bool lacksEnergy = !level.IsWon && !Inventory.InstanceReadonly.Enough(cost);
        _ticketToPay = lacksEnergy && ticket.exists && Inventory.InstanceReadonly.Enough(ticket) ? ticket : null;
        StartButton.Icon = (_ticketToPay ?? cost).GetIcon();
        StartButton.Price = lacksEnergy && _ticketToPay == null ? $"{Inventory.InstanceReadonly.blastEnergy}/{cost.amount}" : $"{cost.amount}";
        _tickets.Object.Active = Inventory.InstanceReadonly.Count(ItemStack.Ticket(BlastData.EnergyTicketId, 1)) > 0;
    }

    async Task OnClickStart()
    {
        if (Level is not { } level)
            return;
        // The lock ignores a second click, which would pay again or start another round.
        using (Lock())
        {
            bool isPaid = _ticketToPay is not { } ticket || await TryBuyEnergyForTicket(level, ticket);
            if (!isPaid)
                return;
        }
        // Until this screen has opened again and shown the rewards, clicks don't reach the town, no other tutorials start
        // and no screen opens automatically. The backdrop covers the town while screens change.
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

    static Task<bool> TryBuyEnergyForTicket(BlastLevel level, ItemStack ticket) => UserGlobal.SendRequestIfEnough(
        [ticket], new Inventory.Buy { stacks = [level.LevelCost], location = LocationType.Blast, useTicket = true }, LocationType.Blast);

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The day on which the screen was last closed.</summary>
        public int day;

        /// <summary>The possible rewards that the player has already looked at.</summary>
        public List<ItemId> seenRewards = [];
    }

    sealed class Storage : LocalStorage.LocalStorageData<BlastStartScreen, StorageData>;
}
