using Corvane.World;

namespace Corvane.Farm;

/// <summary>A piece of the farm's land. The player buys it, waits until it is cleared, and then opens it with a click.</summary>
/// <remarks>This part knows the state of the land. The others show closed land, and contain what the player does to open it.</remarks>
public sealed partial class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
    readonly ExpansionFences _fences;

    public ExpansionBehaviour(ExpansionId id)
    {
        Id = id;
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

    /// <summary>Whether the land is open, so that the player can build there.</summary>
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

    public bool Contains(Vector2 field) => Rect.ToFloatRect().Contains(field);

    /// <summary>Returns the buildings on the land. The configuration can place some on closed land, and the player gets them with it.</summary>
    public IEnumerable<BuildingEntityBehaviour> GetBuildings() =>
        GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<BuildingEntityBehaviour>().Where(building => building.Expansion == this);

    /// <summary>Shows the land, and follows its state until it is open.</summary>
    /// <remarks>Called once, when all entities of the farm have loaded, because land with a building looks different.</remarks>
    public void UpdateState()
    {
        if (Unlocked)
        {
            // Open land has a fence only towards the farmhouse.
            _fences.Update();
            return;
        }
        CreateClosedView();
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
            UnlockExpansion();
        else
            UpdateClosedView();
    }

    void UnlockExpansion()
    {
        // Open land never closes again, unless a lost connection undoes the player's last action.
        Expansions.Changed -= UpdateViewState;
        SetUnlocked();
        RemoveClosedView();
        OnUnlocked?.Invoke();
    }

    void MarkCells(HomeSceneGrid.Flags flags)
    {
        if (HomeSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Rect.Cells)
                grid[cell].flags |= flags;
    }
}
