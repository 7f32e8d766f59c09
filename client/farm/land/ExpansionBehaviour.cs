using Corvane.Gui.Town;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A piece of the farm's land. The player buys it, waits until it is cleared, and then opens it with a click.</summary>
/// <remarks>This part shows the state of the land. The other part contains what the player does to open it.</remarks>
public sealed partial class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
    readonly ExpansionFences _fences;

    /// <summary>The countdown above land that is being cleared.</summary>
    readonly ConstructionTooltip _buildTooltip;

    /// <summary>The look of closed land. Null if the land was already open when the farm loaded.</summary>
    ExpansionView? _look;

    /// <summary>The sign above a building on land that the player can buy. If there is no building, the sign of <see cref="_look"/> replaces it.</summary>
    DistrictTooltip? _lockTooltip;

    /// <summary>The height of signs and tooltips above the land, in world units.</summary>
    float _signHeight = 1;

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
    public new bool Locked => State == Expansions.UnlockState.Locked;

    /// <summary>Whether the land is being cleared, or is cleared and waits for the click that opens it.</summary>
    public bool InProgress => State == Expansions.UnlockState.InProgress;

    /// <summary>Whether the land is open. It never closes again.</summary>
    public bool Unlocked => State == Expansions.UnlockState.Unlocked;

    /// <summary>The time at which the clearing ends, or null if the land isn't being cleared.</summary>
    public Timestamp UnlockTimer => Expansions.InstanceReadonly.GetUnlockTimer(Id);

    /// <summary>The price, the conditions and the duration of the clearing. Can be null if the land is already open, but never before.</summary>
    public FarmExpansionRequirements? Requirements => Expansions.InstanceReadonly.GetRequirements(Id);

    /// <summary>Whether any neighbouring piece of land is open. Otherwise, the player can't buy this one.</summary>
    public bool CanBuyExpansion => Data.neighbours.Any(neighbour => Expansions.InstanceReadonly.opened[(ExpansionId)neighbour]);

    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : base.tapPriority;

    ExpansionData Data => GlobalConfigs.Instance.homeScene.expansions[(int)Id];

    /// <summary>The state in the profile, or null if no profile is loaded. When the game restarts, buildings that are still loading ask for it.</summary>
    Expansions.UnlockState? State => Expansions.InstanceReadonly?.GetState(Id);

    bool AnyBuildings => GetBuildings().Any();

    public bool Contains(Vector2 field) => Rect.ToFloatRect().Contains(field);

    /// <summary>Returns the buildings on the land. Some exist from the start, and the player gets them together with the land.</summary>
    public IEnumerable<BuildingEntityBehaviour> GetBuildings() =>
        GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<BuildingEntityBehaviour>().Where(building => building.Expansion == this);

    /// <summary>Shows the state of the land, and follows its changes until it is open.</summary>
    /// <remarks>Called once, when all entities of the farm have loaded, because land with a building looks different.</remarks>
    public void UpdateState()
    {
        if (Unlocked)
        {
            // Open land has a fence only towards the farmhouse.
            _fences.Update();
            return;
        }
        _look = Object.AddChild(new ExpansionView(Data));
        if (GetBuildings().FirstOrDefault() is { } building)
        {
            // Signs and tooltips belong above the building, which isn't at the centre of the land.
            ui.CenterOffset = building.Object.WorldPosition - Object.WorldPosition;
            _signHeight = building.SignHeight;
        }
        // Also calls the method immediately, which shows the current state.
        OwnWhileSpawned(Expansions.Follow(UpdateViewState));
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

    /// <summary>Darkens the buildings on the land until the player buys it. If the player can do so, also shows a sign above the first building.</summary>
    void UpdateBuildingState()
    {
        foreach (var building in GetBuildings())
            building.SetLockedState(Locked);
        if (!Locked)
            _lockTooltip.Alive()?.Close();
        else if (CanBuyExpansion && GetBuildings().FirstOrDefault() is { } building)
            ShowBuildingSign(building.Data.icon.guid);
    }

    void ShowBuildingSign(string icon)
    {
        if (_lockTooltip.Alive() == null)
        {
            _lockTooltip = ui.AddUI(new DistrictTooltip(icon), _signHeight);
            _lockTooltip.Show(this).Forget();
            OwnWhileSpawned(Inventory.LevelObserver.Follow(ShowLock));
            OwnWhileSpawned(PlayerCity.Follow(ShowLock));
        }
        // Other land that the player opens can change the requirements.
        ShowLock();
    }

    /// <summary>Shows a lock on the sign above the building while the player doesn't meet the requirements for the land.</summary>
    void ShowLock()
    {
        if (Locked && _lockTooltip.Alive() is { } sign)
            sign.SetLocked(Requirements!.prerequisites.GetRequirement() is not null);
    }

    /// <summary>Opens the land in the scene, and removes everything that was only for closed land.</summary>
    void UnlockExpansion()
    {
        Expansions.Changed -= UpdateViewState;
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
