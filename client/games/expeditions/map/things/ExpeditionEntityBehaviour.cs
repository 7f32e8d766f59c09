using Corvane.World;

namespace Corvane.Games;

/// <summary>A building or an obstacle on an expedition's map. Thick clouds hide it, and under thin clouds its model is pale.</summary>
/// <remarks>Landmarks look the same with and without clouds, so that the player sees them from afar.</remarks>
public abstract partial class ExpeditionEntityBehaviour : EntityBehaviour
{
    readonly bool _isLandmark;

    /// <summary>The clouds over the entity. They get thin when the player comes near, then disappear, and never come back.</summary>
    CloudClusters.Thickness _clouds = CloudClusters.Thickness.Thick;

    /// <param name="sceneId">The entity's ID on the map, which also determines its position.</param>
    /// <param name="isLandmark">Whether the entity is visible even under thick clouds.</param>
    protected ExpeditionEntityBehaviour(ExpeditionEntityData data, SceneId sceneId, bool isLandmark)
    {
        Data = data;
        SceneId = sceneId;
        _isLandmark = isLandmark;
        Position = ExpeditionSceneData.GetPosition(sceneId);
        Object.Name = $"{data.name}[{(int)sceneId}]";
        Object.Active = false;
        Object.Position = FieldSpace.ToWorld(Area.ToFloatRect().Center * ExpeditionSceneGrid.CELL_SIZE);
        // Until the model has loaded, its height is unknown.
        ui.CenterOffset = new(0, 1, 0);
    }

    public ExpeditionEntityData Data { get; }

    /// <summary>The map, or null before the entity is spawned.</summary>
    public new ExpeditionScene? Scene => (ExpeditionScene?)base.Scene;

    public SceneId SceneId { get; }

    /// <summary>The entity's cell with the lowest coordinates.</summary>
    public Vector2Int Position { get; }

    public IEnumerable<Vector2Int> Cells => Area.Cells;

    /// <summary>The active node that determines what a click on the entity does, or null.</summary>
    public NodeBehaviour? NodeProgress => NodeEntityState?.Node;

    /// <summary>Whether the clouds over the entity have disappeared.</summary>
    public bool IsDiscovered => _clouds == CloudClusters.Thickness.None;

    /// <summary>Whether the entity is under thin clouds or none.</summary>
    public bool IsVisible => _clouds != CloudClusters.Thickness.Thick;

    /// <summary>Buildings under clouds ignore clicks, even landmarks. Obstacles under thin clouds can be clicked.</summary>
    public override int tapPriority => Spawned && IsDiscovered ? base.tapPriority : IDefaultTapHandler.Untappable;

    /// <summary>Handles clicks on the entity for the node that needs it, or null.</summary>
    protected ENodeEntityState? NodeEntityState { get; private set; }

    protected bool HasVisibleModel => IsVisible || _isLandmark;

    protected ExpeditionSceneGoalHint? Hint => ExpeditionSceneGoalHint.Get(Scene);

    RectInt Area => new(Position.x, Position.y, Data.size.x, Data.size.y);

    /// <summary>Makes the entity visible and loads its model. Called when the thick clouds over it get thin, or just before <see cref="Discover"/>.</summary>
    public void Show()
    {
        _clouds = CloudClusters.Thickness.Thin;
        Object.Active = true;
        UpdateTint();
        ShowView().Forget();
    }

    /// <summary>Called when the clouds over the entity have disappeared.</summary>
    public virtual void Discover()
    {
        _clouds = CloudClusters.Thickness.None;
        UpdateTint();
    }

    public void AddCustomFlags(ExpeditionSceneGrid.Flags flags) => ForEachCell((ref cell) => cell.AddFlag(flags));

    public void RemoveCustomFlags(ExpeditionSceneGrid.Flags flags) => ForEachCell((ref cell) => cell.RemoveFlag(flags));

    /// <summary>Lets a node determine what a click on the entity does.</summary>
    public TState AddNodeEntityState<TState>(NodeBehaviour node) where TState : ENodeEntityState, new()
    {
        var state = ENodeEntityState.Create<TState>(node);
        NodeEntityState = state;
        OnNodeEntityStateChanged();
        return state;
    }

    /// <summary>Stops a node from determining what a click on the entity does, unless another node has already replaced it.</summary>
    public void RemoveNodeEntityState(NodeBehaviour node)
    {
        if (NodeEntityState?.Node != node)
            return;
        NodeEntityState = null;
        OnNodeEntityStateChanged();
    }

    public override LString GetName() => Data.caption;

    protected virtual void OnNodeEntityStateChanged() { }

    /// <summary>Loads the model for the current state of the entity.</summary>
    protected abstract Task ShowView();

    protected override async Task OnSpawn()
    {
        ForEachCell((ref cell) => cell.Add(this));
        if (!_isLandmark)
            return;
        Object.Active = true;
        await ShowView();
    }

    protected override void OnDespawn()
    {
        // If the entity is destroyed, the whole map is unloading.
        if (IsDestroyed)
            return;
        // The obstacle was cleared. The avatar can't stand here until a path that is wide enough leads here. FogOfWar.OpenCell then removes the flag.
        AddCustomFlags(ExpeditionSceneGrid.Flags.Blocked);
        ForEachCell((ref cell) => cell.Remove(this));
        Object.Active = false;
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ui.CenterOffset = Data.uiOffset == default ? new(0, View!.Bounds.Max.Y, 0) : Data.uiOffset;
        UpdateTint();
    }

    protected override async Task OnTap()
    {
        Hint?.TryCloseHint(this);
        using var locked = Lock();
        if (NodeEntityState is { } state)
            await state.OnTap(this);
    }

    void ForEachCell(ExpeditionSceneGrid.CellAction action)
    {
        if (ExpeditionSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Cells)
                action(ref grid[cell]);
    }

    void UpdateTint()
    {
        if (View.Alive() is not { } view)
            return;
        bool isHazy = _clouds == CloudClusters.Thickness.Thin && !_isLandmark;
        float tint = GlobalContent.instance?.expeditionTint ?? 0;
        view.secondaryColor = isHazy ? new(tint, tint, tint, 0) : default;
        view.underCloud = isHazy;
    }
}
