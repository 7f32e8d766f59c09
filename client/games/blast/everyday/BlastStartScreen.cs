using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The start screen of the sorting yard. It shows the goals and possible rewards of the next round, and the rewards of the day.</summary>
/// <remarks>
/// The screen closes during a round, then opens again and shows what has changed. Each of the other files of this class has one topic: Truck shows the
/// goals and possible rewards, StartButton pays for a round and starts it, Round plays it.
/// </remarks>
public sealed partial class BlastStartScreen : YardScreen<bool>, IScreenSetup, IScreenSetup<BlastEcoScreen.GameResult?>, IBlastLevelProvider
{
    const float AvaniHeight = 740;

    static readonly Lkey Goals = "Goals", Awards = "Awards", Start = "Start";

    /// <summary>Shows the small portrait of Avani until the picture of the whole person is loaded.</summary>
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), AvaniHeight);

    readonly ResourceCount _ruby = new(ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1), 158);
    readonly ResourceCount _tickets = new(ItemStack.Ticket(BlastData.EnergyTicketId, 1), 158);

    /// <summary>The daily rewards of the round that has just ended. Null if the screen was opened without a round, or is closed.</summary>
    BlastRoundRewards? _previousGameResult;

    public BlastStartScreen()
    {
        SubscribeWhenActive(UpdateCost).To<Inventory>();
        // Energy also grows with time, without a change of the profile.
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateCost()));
        Cross = RoundButton.Close(Close);
        _trucks = CreateTrucks();
        var yard = GlobalConfigs.Instance.slots.garbageTruck;
        var greeting = Lettering.Sentence("", 30).Localized(yard.unlockDesc).WrappedAt(300);
        var counters = new Row { Gap = 48, Align = new(1, .5f), Children = [new BlastEnergyCount(), _tickets, _ruby] };
        // Avani stands on the left, the truck in the middle. The daily rewards are on the right.
        Sheet.Add(
            new TitleBoard("", 48, 340).Localized(yard.caption).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _avani.OnFoot(300, 1010),
            new Bubble(greeting) { TailFrom = new(.5f, 0) }.Over(285, 262),
            _trucks.In(Anchor.TopLeft, new(640, 130, 0, 0)),
            DailyView.Sized(540, 856).In(Anchor.TopLeft, new(1300, 176, 0, 0)),
            counters.Sized(height: 64).In(Anchor.TopRight, new(0, 32, 108, 0)),
            Cross.In(Anchor.TopRight, new(0, 26, 22, 0)));
    }

    public override ScreenType screenType => ScreenType.Blast;

    /// <summary>The level of the next round. Null if the configuration has no levels.</summary>
    public BlastLevel? Level { get; private set; }

    public BlastDailyView DailyView { get; } = new();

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
        // After a round, this isn't necessary: its end has already given the daily rewards.
        if (gameResult == null)
            await new Blast.UpdateRewards { timezone = GameTime.timezone };
        // From now on, counters leave out the daily rewards that PlayDailyAnim will show.
        _previousGameResult?.Dispose();
        _previousGameResult = gameResult == null ? null : new(this, gameResult);
        Level = Blast.InstanceReadonly.level;
        StartButton.Enabled = Level != null;
        UpdateCost();
        FillTruck();
        DailyView.Setup(locked: gameResult?.unlockReward != null, previous: gameResult?.IsWon == true);
        DailyView.Object.Active = !TutorInProgress;
        _ruby.Object.Active = !TutorInProgress && Blast.InstanceReadonly.DailyUnlocked;
    }

    /// <summary>Shows the daily rewards, which were hidden during the first tutorials.</summary>
    public async Task ShowDaily()
    {
        DailyView.Object.Active = true;
        _ruby.Object.Active = Blast.InstanceReadonly.DailyUnlocked;
        await Motions.Pop(DailyView).Ended;
        await PlayDailyAnim();
    }

    /// <summary>Animates the daily rewards that the last round has unlocked or given.</summary>
    public Task PlayDailyAnim() => _previousGameResult?.Play() ?? Task.CompletedTask;

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        Welcome().Forget();
    }

    protected internal override async Task OnClose()
    {
        Storage.Player().day = Today;
        Utils.Take(ref _previousGameResult)?.Dispose();
        await base.OnClose();
    }

    /// <summary>Tells the player if a round was lost because the program was closed, then starts the tutorial if it is due.</summary>
    async Task Welcome()
    {
        await BlastEcoScreen.ShowLossMessage();
        if (!IsDestroyed && opened)
            await BlastTutorial.TryStart();
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The day on which the screen was last closed. It can be in the future, if the clock was wrong at that time.</summary>
        public int day;

        /// <summary>The possible rewards that the player has already looked at.</summary>
        public List<ItemId> seenRewards = [];
    }

    sealed class Storage : LocalStorage.LocalStorageData<BlastStartScreen, StorageData>;
}
