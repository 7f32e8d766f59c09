using Corvane.Gui.Town;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A piece of the farm's land. The player buys it, waits until it is cleared, and then opens it with a click.</summary>
/// <remarks>This part shows the state of the land. The other part contains what the player does to open it.</remarks>
public sealed partial class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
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
    /// <remarks>False if no profile is loaded. When the game restarts, buildings whose models are still loading ask for this.</remarks>
    public new bool Locked => State?.GetState(Id) == Expansions.UnlockState.Locked;

    public bool InProgress => State.GetState(Id) == Expansions.UnlockState.InProgress;

    public bool Unlocked => State.GetState(Id) == Expansions.UnlockState.Unlocked;

    public Timestamp UnlockTimer => State.GetUnlockTimer(Id);

    /// <summary>The price, the conditions and the duration of the clearing. Can be null if the land is already open, but never before.</summary>
    public FarmExpansionRequirements? Requirements => State.GetRequirements(Id);

    /// <summary>Whether any neighbouring piece of land is open. Otherwise, the player can't buy this one.</summary>
    public bool CanBuyExpansion => Data.neighbours.Any(neighbour => State.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked);

    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : base.tapPriority;

    static Expansions State => Expansions.InstanceReadonly;

    ExpansionData Data => GlobalConfigs.Instance.homeScene.expansions[(int)Id];

    bool AnyBuildings => GetBuildings().Any();

    public bool Contains(Vector2 field) => Rect.ToFloatRect().Contains(field);

    /// <summary>Returns the buildings on the land. Some exist from the start, and the player gets them together with the land.</summary>
    public IEnumerable<BuildingEntityBehaviour> GetBuildings() =>
        GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<BuildingEntityBehaviour>().Where(building => building.Expansion == this);

    /// <summary>Shows the state of the land, and follows its changes until it is open. Must be called when all entities of the farm have loaded.</summary>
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
            // Signs and tooltips belong above the building, which isn't at the centre of the land.
            ui.CenterOffset = building.Object.WorldPosition - Object.WorldPosition;
            _signHeight = building.SignHeight;
            OwnWhileSpawned(Inventory.LevelObserver.Follow(UpdateLock));
            OwnWhileSpawned(PlayerCity.Follow(UpdateLock));
        }
        // Also calls the method immediately, which shows the current state.
        _unfollow = Expansions.Follow(UpdateViewState);
    }

    /// <summary>Marks the cells of the land as open, so that the player can build there. Changes nothing that is visible.</summary>
    public void SetUnlocked() => MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);

    protected override Task OnSpawn()
    {
        MarkCells(HomeSceneGrid.Flags.CanPlaceFarms);
        if (Unlocked)
            SetUnlocked();
        return Task.CompletedTask;
    }

    protected override void OnDespawn() => _unfollow?.Invoke();

    /// <summary>Shows the current state of closed land. If the player has opened the land since the last call, opens it in the scene, too.</summary>
    void UpdateViewState()
    {
        OnUpdateState?.Invoke();
        _fences.Update();
        if (Unlocked)
        {
            UnlockExpansion();
            return;
        }
        _look!.Show(GetLook());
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

    /// <summary>Darkens the buildings on the land while it is closed. If the player can buy the land, also shows a sign above the first building.</summary>
    void UpdateBuildingState()
    {
        foreach (var building in GetBuildings())
            building.SetLockedState(Locked);
        if (!Locked)
            _lockTooltip.Alive()?.Close();
        else if (CanBuyExpansion && _lockTooltip.Alive() == null && GetBuildings().FirstOrDefault() is { } building)
        {
            _lockTooltip = ui.AddUI(new DistrictTooltip(building.Data.icon.guid), _signHeight);
            _lockTooltip.Show(this).Forget();
        }
        UpdateLock();
    }

    /// <summary>Updates whether the sign shows a lock. The requirements can change whenever the player opens other land.</summary>
    void UpdateLock()
    {
        if (Locked && _lockTooltip.Alive() is { } tooltip)
            tooltip.SetLocked(Requirements!.prerequisites.GetRequirement() is not null);
    }

    /// <summary>Opens the land in the scene, and removes everything that was only for closed land.</summary>
    void UnlockExpansion()
    {
        // Open land never closes again.
        _unfollow?.Invoke();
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
}
