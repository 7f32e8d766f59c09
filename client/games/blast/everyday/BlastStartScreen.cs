using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The start screen of the sorting yard. It shows the goals and possible rewards of the next round, and the rewards of the day.</summary>
/// <remarks>The class has other files: Truck shows the next round, StartButton pays for it, Round plays it, and Daily shows the rewards of the day.</remarks>
public sealed partial class BlastStartScreen : YardScreen<bool>, IScreenSetup, IScreenSetup<BlastEcoScreen.GameResult?>, IBlastLevelProvider
{
    const float AvaniHeight = 740;

    /// <summary>Shows the small portrait of Avani until the picture of the whole person is loaded.</summary>
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), AvaniHeight);

    readonly ResourceCount _tickets = new(ItemStack.Ticket(BlastData.EnergyTicketId, 1), 158);
    readonly ResourceCount _ruby = new(ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby!, 1), 158);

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

    public RoundButton Cross { get; }

    public Task Setup() => Setup(null);

    /// <summary>Called when the screen opens. It closes during each round, and then opens again to show what has changed.</summary>
    /// <param name="gameResult">The result of the round that has just ended, or null if no round was played.</param>
    public async Task Setup(BlastEcoScreen.GameResult? gameResult)
    {
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
        // Gives rewards that the player hasn't received yet. The end of a round has already done so.
        if (gameResult == null)
            await new Blast.UpdateRewards { timezone = GameTime.timezone };
        Level = Blast.InstanceReadonly.level;
        StartButton.Enabled = Level != null;
        UpdateCost();
        FillTruck();
        SetupDaily(gameResult);
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        Welcome().Forget();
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
