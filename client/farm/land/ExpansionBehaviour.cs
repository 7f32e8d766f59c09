using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A piece of the farm's land. While it is closed, a click lets the player buy it, shows the remaining time of its clearing, or opens it.</summary>
public sealed class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
    static readonly Color ForSale = Color.Hex(0xE4FF9A);

    static readonly Lkey BuyExpansion = "New land";
    internal static readonly Lkey Expansion = "New land";
    static readonly Lkey TooFar = "First open the land next to it";

    /// <summary>How long the tooltip with the remaining time stays open after the player has bought the land, in seconds.</summary>
    const float WaitTooltipTime = 5;

    /// <summary>The height of the visible area in the preview, in world units.</summary>
    const float PreviewHeight = 9;

    readonly ConstructionTooltip _buildTooltip;
    readonly ExpansionFences _fences;

    /// <summary>The height of signs and tooltips above the land, in world units.</summary>
    float _signHeight = 1;

    ExpansionView? _look;

    /// <summary>The sign above a building on closed land. It shows a lock while the player doesn't meet the requirements for the land.</summary>
    DistrictTooltip? _lockTooltip;

    /// <summary>Ends the subscription to the state of the land. Called as soon as the land is open.</summary>
    Action? _unfollow;

    public ExpansionBehaviour(ExpansionId id)
    {
        Id = id;
        _buildTooltip = new(this);
        _fences = new(this);
        Object.Position = FieldSpace.ToWorld(Rect.ToFloatRect().Center);
    }

    /// <summary>Raised when the land has been opened and its cells can be used.</summary>
    public event Action? OnUnlocked;

    /// <summary>Raised when the state of the land may have changed.</summary>
    public event Action? OnUpdateState;

    /// <summary>The index of the land in the configuration. Profiles store the state of the land under this id.</summary>
    public ExpansionId Id { get; }

    /// <summary>The area of the land, in farm cells.</summary>
    public RectInt Rect => Data.rect;

    /// <summary>Whether the player hasn't bought the land yet. Hides the base class's property, which tells whether the entity ignores clicks.</summary>
    public new bool Locked => State?.GetState(Id) == Expansions.UnlockState.Locked;

    public bool InProgress => State.GetState(Id) == Expansions.UnlockState.InProgress;

    public bool Unlocked => State.GetState(Id) == Expansions.UnlockState.Unlocked;

    public Timestamp UnlockTimer => State.GetUnlockTimer(Id);

    /// <summary>The requirements for buying the land. Can be null if the land is already open.</summary>
    public FarmExpansionRequirements? Requirements => State.GetRequirements(Id);

    /// <summary>Whether any neighbouring piece of land is open. Otherwise, the player can't buy this one.</summary>
    public bool CanBuyExpansion => OpenNeighbours.Any();

    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : base.tapPriority;

    static Expansions State => Expansions.InstanceReadonly;

    ExpansionData Data => GlobalConfigs.Instance.homeScene.expansions[(int)Id];

    bool AnyBuildings => GetBuildings().Any();

    IEnumerable<int> OpenNeighbours => Data.neighbours.Where(neighbour => State.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked);

    public override LString GetName() => Expansion;

    public bool Contains(Vector2 field) => Rect.ToFloatRect().Contains(field);

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(UnlockTimer);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new Expansions.SpeedupUnlockExpansion { id = Id }, LocationType.Farm, UnlockTimer);
    }

    /// <summary>Returns the buildings on the land. Some exist from the start, and the player gets them together with the land.</summary>
    public IEnumerable<BuildingEntityBehaviour> GetBuildings() =>
        GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<BuildingEntityBehaviour>().Where(building => building.Expansion == this);

    /// <summary>Shows the state of the land for the first time. Must be called when all entities of the farm have loaded.</summary>
    public void UpdateState()
    {
        if (Unlocked)
        {
            _fences.Update();
            return;
        }
        _look = Object.AddChild(new ExpansionView(Data));
        if (GetBuildings().FirstOrDefault() is { } building)
        {
            ui.CenterOffset = building.Object.WorldPosition - Object.WorldPosition;
            _signHeight = building.SignHeight;
        }
        UpdateViewState(spawn: true);
        _unfollow = Expansions.Follow(UpdateViewState);
    }

    /// <summary>Marks the cells of the land as open, so that the player can build there.</summary>
    public void SetUnlocked() => MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);

    protected override Task OnSpawn()
    {
        MarkCells(HomeSceneGrid.Flags.CanPlaceFarms);
        if (Unlocked)
            SetUnlocked();
        return Task.CompletedTask;
    }

    protected override void OnDespawn() => _unfollow?.Invoke();

    protected override async Task OnTap()
    {
        var reaction = GetBuildings().FirstOrDefault()?.View?.PlayClickAnim() ?? _look.Alive()?.PlayClickAnim();
        reaction?.Forget();
        if (InProgress)
            await TapClearing();
        else if (!CanBuyExpansion)
            SimpleBubble.Refuse(this, TooFar);
        else if (Requirements is { } price)
            await OfferMarked(price);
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
        var tooltip = SpeedupTooltip.Show(this, _signHeight, "hammer", Expansion, () => InProgress ? (UnlockTimer, whole) : null, this);
        _buildTooltip.HideWhileOpen(tooltip);
        return tooltip;
    }

    /// <summary>Offers the land for sale, and marks its cells on the ground meanwhile, so that the preview on the screen shows them.</summary>
    async Task OfferMarked(FarmExpansionRequirements price)
    {
        var area = Data.rect;
        var marks = GameScenePlayerMap.Get(Scene)!.Object.AddChild(GroundMarks.Cells(area.x, area.y, area.width, area.height, ForSale));
        try
        {
            bool isWanted = await Offer(price);
            if (isWanted)
                await Buy();
        }
        finally
        {
            marks.DestroyObject();
        }
    }

    /// <summary>Opens a screen that sells the land. If the land has a building, the screen presents that instead.</summary>
    /// <returns>Whether the player agrees.</returns>
    async Task<bool> Offer(FarmExpansionRequirements price)
    {
        var missing = price.prerequisites.GetRequirement();
        if (GetBuildings().FirstOrDefault() is { } building)
            return await ScreenController.Screen<UnlockBuildingScreen>()
                .Show(new UnlockBuildingScreen.Data(building, missing, price.cost, price.time))
                .WaitForResult<UnlockBuildingScreen, bool>();
        return await ScreenController.Screen<BuySomethingScreen>().Show(new BuySomethingData
        {
            header = BuyExpansion,
            cost = price.cost,
            requirements = missing,
            duration = price.time,
            location = LocationType.Farm,
            buyButtonText = FarmExpansionKeys.BuyExpansion,
            place = (Object.WorldPosition, PreviewHeight),
        }).WaitForResult<BuySomethingScreen, bool>();
    }

    async Task Buy()
    {
        using var busy = Lock();
        SoundConfig.C.startExpansionClearingEvent.PlayOnceInDefault();
        await new Expansions.BeginUnlockExpansion { id = Id };
        if (!InProgress)
            return;
        var wait = ShowWait();
        CloseLater().Forget();

        async Task CloseLater()
        {
            await WaitTooltipTime;
            wait.Alive()?.Close();
        }
    }

    void UpdateViewState() => UpdateViewState(spawn: false);

    /// <param name="spawn">Whether the scene is still loading, so that changes aren't animated.</param>
    void UpdateViewState(bool spawn)
    {
        OnUpdateState?.Invoke();
        if (Unlocked)
        {
            UnlockExpansion();
            return;
        }
        _fences.Update();
        _look!.Show(GetLook(), spawn);
        if (AnyBuildings)
            UpdateBuildingState();
        if (InProgress)
            _buildTooltip.Show(_signHeight, UnlockTimer, Requirements!.time, UpdateViewState);
    }

    ExpansionView.Look GetLook()
    {
        if (AnyBuildings)
            return InProgress ? ExpansionView.Look.Bare : ExpansionView.Look.Shaded;
        if (InProgress)
            return UnlockTimer.Passed ? ExpansionView.Look.Cleared : ExpansionView.Look.Clearing;
        return CanBuyExpansion ? ExpansionView.Look.ForSale : ExpansionView.Look.Shaded;
    }

    /// <summary>Darkens the buildings on the land while it is closed, and shows or removes the sign above them.</summary>
    void UpdateBuildingState()
    {
        foreach (var building in GetBuildings())
            building.SetLockedState(Locked);
        if (!Locked)
            _lockTooltip.Alive()?.Close();
        else if (CanBuyExpansion && _lockTooltip.Alive() == null)
        {
            _lockTooltip = ui.AddUI(new DistrictTooltip(GetBuildings().First().Data.icon.guid), _signHeight);
            _lockTooltip.Show(this).Forget();
            OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateLock));
            OwnWhileSpawned(PlayerCity.Follow(UpdateLock));
        }
        UpdateLock();
    }

    /// <summary>Updates whether the sign shows a lock. The requirements can change whenever the player opens other land.</summary>
    void UpdateLock()
    {
        if (Locked && _lockTooltip.Alive() is { } tooltip)
            tooltip.SetLocked(Requirements!.prerequisites.GetRequirement() is not null);
    }

    void UnlockExpansion()
    {
        _unfollow?.Invoke();
        _fences.Update();
        SetUnlocked();
        UpdateBuildingState();
        _buildTooltip.Close();
        _look.Alive()?.ShowFinalView().Forget();
        OnUnlocked?.Invoke();
    }

    void MarkCells(HomeSceneGrid.Flags flags)
    {
        if (HomeSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Rect.Cells)
                grid[cell].flags |= flags;
    }

    static class FarmExpansionKeys
    {
        internal static readonly Lkey BuyExpansion = "Expand";
    }
}
