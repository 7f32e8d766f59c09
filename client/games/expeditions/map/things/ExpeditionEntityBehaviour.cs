using Corvane.World;

namespace Corvane.Games;

/// <summary>A building or an obstacle on an expedition's map. It is invisible while thick clouds cover it.</summary>
public abstract class ExpeditionEntityBehaviour : EntityBehaviour
{
    /// <summary>The offset of tooltips above an entity whose model hasn't loaded yet, in world units.</summary>
    static readonly Vector3 UsualHeight = new(0, 1, 0);

    readonly bool _isLandmark;

    /// <summary>The clouds over the entity. They get thin when the player comes near, then disappear, and never come back.</summary>
    CloudClusters.Thickness _clouds = CloudClusters.Thickness.Thick;

    ExpeditionHintTooltip? _hintTooltip;

    /// <param name="sceneId">The entity's ID on the map, which also determines its position.</param>
    /// <param name="isLandmark">Whether the entity is visible even while thick clouds cover its cells.</param>
    protected ExpeditionEntityBehaviour(ExpeditionEntityData data, SceneId sceneId, bool isLandmark)
    {
        Data = data;
        SceneId = sceneId;
        _isLandmark = isLandmark;
        Position = ExpeditionSceneData.GetPosition(sceneId);
        Object.Name = $"{data.name}[{(int)sceneId}]";
        Object.Active = false;
        Object.Position = FieldSpace.ToWorld(Area.ToFloatRect().Center * ExpeditionSceneGrid.CELL_SIZE);
        ui.CenterOffset = UsualHeight;
    }

    public ExpeditionEntityData Data { get; }

    public SceneId SceneId { get; }

    /// <summary>The entity's cell with the lowest coordinates.</summary>
    public Vector2Int Position { get; }

    public IEnumerable<Vector2Int> Cells => Area.Cells;

    /// <summary>The active node that determines what a click on the entity does, or null.</summary>
    public NodeBehaviour? NodeProgress => NodeEntityState?.Node;

    /// <summary>Whether the clouds over the entity have disappeared.</summary>
    public bool IsDiscovered => _clouds == CloudClusters.Thickness.None;

    /// <summary>Whether no thick clouds cover the entity.</summary>
    public bool IsVisible => _clouds != CloudClusters.Thickness.Thick;

    /// <summary>Entities under clouds ignore clicks.</summary>
    public override int tapPriority => Spawned && IsDiscovered ? base.tapPriority : IDefaultTapHandler.Untappable;

    /// <summary>Handles clicks on the entity for the node that needs it, or null.</summary>
    protected ENodeEntityState? NodeEntityState { get; private set; }

    /// <summary>Whether the player can see the entity. Landmarks are visible even under thick clouds.</summary>
    protected bool IsSeen => IsVisible || _isLandmark;

    protected ExpeditionSceneGoalHint? Hint => ExpeditionSceneGoalHint.Get(Scene);

    /// <summary>Whether the entity has its own tooltip. If not, hints mark the entity with an <see cref="ExpeditionHintTooltip"/>.</summary>
    protected virtual bool HasInteractionTooltip => false;

    RectInt Area => new(Position.x, Position.y, Data.size.x, Data.size.y);

    /// <summary>Makes the entity visible and loads its model. Called when thick clouds no longer cover it.</summary>
    public void Show()
    {
        if (_clouds == CloudClusters.Thickness.Thick)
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

    /// <summary>Shows a tooltip above the entity, so that the player finds it on the map.</summary>
    /// <param name="canShowHint">Whether to show an <see cref="ExpeditionHintTooltip"/> if the entity has no tooltip of its own or is under clouds.</param>
    public async Task ShowTooltip(bool canShowHint)
    {
        if (Object.IsLive && IsDiscovered && HasInteractionTooltip)
        {
            await ShowInteractionTooltip();
            return;
        }
        if (!canShowHint)
            return;
        UpdateVisibility(hasHint: true);
        _hintTooltip ??= ui.AddUI(new ExpeditionHintTooltip(), 0);
        if (!_hintTooltip.Shown)
            await _hintTooltip.Show(this);
    }

    public virtual void CloseTooltip()
    {
        if (_hintTooltip is { Shown: true })
            _hintTooltip.Close();
        UpdateVisibility(hasHint: false);
    }

    public override LString GetName() => Data.caption;

    protected virtual Task ShowInteractionTooltip() => Task.CompletedTask;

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
        if (IsDestroyed)
            return;
        // The avatar can't stand here until a path that is wide enough leads to these cells. FogOfWar then removes the flag.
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

    /// <summary>Shows or hides the entity after a hint has appeared or disappeared.</summary>
    void UpdateVisibility(bool hasHint)
    {
        // The hint is a part of the entity, so the entity must be active even under thick clouds. There, only its model is hidden.
        View.Alive()?.Object.Active = IsSeen || !hasHint;
        Object.Active = hasHint || IsSeen && Spawned;
    }

    /// <summary>Changes all cells that the entity covers. Does nothing outside an expedition's scene.</summary>
    void ForEachCell(ExpeditionSceneGrid.CellAction action)
    {
        if (ExpeditionSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Cells)
                action(ref grid[cell]);
    }

    /// <summary>Makes the model paler while thin clouds cover the entity.</summary>
    void UpdateTint()
    {
        if (View.Alive() is not { } view)
            return;
        bool isHazy = IsVisible && !IsDiscovered && !_isLandmark;
        float tint = GlobalContent.instance?.expeditionTint ?? 0;
        view.secondaryColor = isHazy ? new(tint, tint, tint, 0) : default;
        view.underCloud = isHazy;
    }
}
