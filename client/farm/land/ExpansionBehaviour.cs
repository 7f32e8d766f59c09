using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>An area of the farm. Until it is open the player can buy it here, wait for its clearing, and open it.</summary>
public sealed class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
    static readonly Lkey BuyExpansion = "Buy expansion";
    static readonly Lkey Expansion = "Expansion";
    static readonly Lkey TooFar = "First open the land before it";

    /// <summary>Of what stands over it, in units of the world.</summary>
    const float SignHeight = 1;

    /// <summary>Seconds for which the wait is shown after the purchase.</summary>
    const float FirstLook = 5;

    /// <summary>Of the land in its picture, in units of the world.</summary>
    const float SeenHeight = 9;

    readonly WaitTooltips _wait;
    ExpansionView? _look;

    /// <summary>Open land follows nothing any more.</summary>
    Action? _unfollow;

    public ExpansionBehaviour(ExpansionId id)
    {
        (Id, _wait) = (id, new(this));
        Object.Position = FieldSpace.ToWorld(Rect.ToFloatRect().Center);
    }

    /// <summary>It has just been opened, and so have its cells.</summary>
    public event Action? OnUnlocked;

    /// <summary>It may look different from now on.</summary>
    public event Action? OnUpdateState;

    /// <summary>Its place in the list of the configuration.</summary>
    public ExpansionId Id { get; }

    /// <summary>In cells.</summary>
    public RectInt Rect => Data.rect;

    /// <summary>Nobody has bought it yet. Whether it takes taps is another matter, which its base knows.</summary>
    public new bool Locked => State.GetState(Id) == Expansions.UnlockState.Locked;

    public bool InProgress => State.GetState(Id) == Expansions.UnlockState.InProgress;

    public bool Unlocked => State.GetState(Id) == Expansions.UnlockState.Unlocked;

    public Timestamp UnlockTimer => State.GetUnlockTimer(Id);

    /// <summary>None for open land.</summary>
    public FarmExpansionRequirements? Requirements => State.GetRequirements(Id);

    /// <summary>The player has got so far.</summary>
    public bool CanBuyExpansion => OpenNeighbours.Any();

    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : base.tapPriority;

    static Expansions State => Expansions.InstanceReadonly;

    static ExpansionData[] All => GlobalConfigs.Instance.homeScene.expansions;

    ExpansionData Data => All[(int)Id];

    IEnumerable<int> OpenNeighbours => Data.neighbours.Where(neighbour => State.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked);

    public override LString GetName() => Expansion;

    public bool Contains(Vector2 field) => Rect.ToFloatRect().Contains(field);

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(UnlockTimer);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new Expansions.SpeedupUnlockExpansion { id = Id }, LocationType.Farm, UnlockTimer);
    }

    protected override Task OnSpawn()
    {
        MarkCells(HomeSceneGrid.Flags.CanPlaceFarms);
        if (Unlocked)
            MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);
        else
        {
            _look = Object.AddChild(new ExpansionView(Data));
            UpdateState(atOnce: true);
            _unfollow = Expansions.Follow(UpdateState);
        }
        return Task.CompletedTask;
    }

    protected override void OnDespawn() => _unfollow?.Invoke();

    protected override async Task OnTap()
    {
        _look.Alive()?.PlayClickAnim().Forget();
        if (InProgress)
            await TapClearing();
        else if (!CanBuyExpansion)
            SimpleBubble.Refuse(this, TooFar);
        else if (Requirements is { } price)
            await Offer(price);
    }

    protected override void OnLongTap() => Tap();

    async Task TapClearing()
    {
        if (!UnlockTimer.Passed)
        {
            ShowWait();
            return;
        }
        using var busy = Lock();
        SoundConfig.C.finishExpansionClearingEvent.PlayOnceInDefault();
        await new Expansions.EndUnlockExpansion { id = Id };
    }

    SpeedupTooltip ShowWait()
    {
        var whole = Requirements!.time;
        var tooltip = SpeedupTooltip.Show(this, SignHeight, "hammer", Expansion, () => InProgress ? (UnlockTimer, whole) : null, this);
        _wait.GiveWayTo(tooltip);
        return tooltip;
    }

    /// <summary>What already stands there is offered with its land.</summary>
    async Task Offer(FarmExpansionRequirements price)
    {
        var missing = price.prerequisites.GetRequirement();
        bool isWanted = GameScenePlayerMap.Get(Scene)?.PlayerEntities.OfType<BuildingEntityBehaviour>().FirstOrDefault(building => building.Expansion == this) is { } building
            ? await ScreenController.Screen<UnlockBuildingScreen>().Show(new UnlockBuildingScreen.Data(building, missing, price.cost, price.time)).WaitForResult<UnlockBuildingScreen, bool>()
            : await ScreenController.Screen<BuySomethingScreen>().Show(new BuySomethingData
            {
                header = BuyExpansion,
                cost = price.cost,
                requirements = missing,
                duration = price.time,
                location = LocationType.Farm,
                buyButtonText = GlobalKeys.Buy,
                place = (Object.WorldPosition, SeenHeight),
            }).WaitForResult<BuySomethingScreen, bool>();
        if (isWanted)
            await Buy();
    }

    async Task Buy()
    {
        using var busy = Lock();
        await new Expansions.BeginUnlockExpansion { id = Id };
        SoundConfig.C.startExpansionClearingEvent.PlayOnceInDefault();
        if (!InProgress)
            return;
        var wait = ShowWait();
        CloseLater().Forget();

        async Task CloseLater()
        {
            await FirstLook;
            wait.Alive()?.Close();
        }
    }

    void UpdateState() => UpdateState(atOnce: false);

    void UpdateState(bool atOnce)
    {
        OnUpdateState?.Invoke();
        if (Unlocked)
        {
            Open();
            return;
        }
        bool isCleared = InProgress && UnlockTimer.Passed;
        _look!.Show(isCleared ? ExpansionView.Look.Cleared : InProgress ? ExpansionView.Look.Clearing : CanBuyExpansion ? ExpansionView.Look.ForSale : ExpansionView.Look.Far,
            Data.neighbours.Where(neighbour => State.GetState((ExpansionId)neighbour) != Expansions.UnlockState.Locked).Select(neighbour => All[neighbour].rect), atOnce);
        if (InProgress)
            _wait.Show(SignHeight, UnlockTimer, Requirements!.time, UpdateState);
    }

    void Open()
    {
        _unfollow?.Invoke();
        MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);
        _wait.Close();
        _look.Alive()?.Finish().Forget();
        OnUnlocked?.Invoke();
    }

    void MarkCells(HomeSceneGrid.Flags flags)
    {
        if (HomeSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Rect.Cells)
                grid[cell].flags |= flags;
    }
}
