using Corvane.World;

namespace Corvane.Games;

/// <summary>Something that stands on the map of an expedition: a building, or what is in the way. Nobody sees it until the clouds have gone.</summary>
public abstract class ExpeditionEntityBehaviour : EntityBehaviour
{
    /// <summary>Where signs stand over what has no look yet.</summary>
    static readonly Vector3 UsualHeight = new(0, 1, 0);

    readonly bool _isLandmark;
    ENodeEntityState? _nodeEntityState;
    ExpeditionHintTooltip? _hintTooltip;

    /// <param name="data">What it is.</param>
    /// <param name="sceneId">Its place on the map.</param>
    /// <param name="isLandmark">It is seen above the clouds, too.</param>
    protected ExpeditionEntityBehaviour(ExpeditionEntityData data, SceneId sceneId, bool isLandmark)
    {
        (Data, SceneId, _isLandmark) = (data, sceneId, isLandmark);
        Position = ExpeditionSceneData.GetPosition(sceneId);
        Object.Name = $"{data.name}[{(int)sceneId}]";
        Object.Active = false;
        Object.Position = FieldSpace.ToWorld(new RectInt(Position.x, Position.y, data.size.x, data.size.y).ToFloatRect().Center * ExpeditionSceneGrid.CELL_SIZE);
        ui.CenterOffset = UsualHeight;
    }

    public ExpeditionEntityData Data { get; }

    public SceneId SceneId { get; }

    /// <summary>The first of its cells.</summary>
    public Vector2Int Position { get; }

    public IEnumerable<Vector2Int> Cells => new RectInt(Position.x, Position.y, Data.size.x, Data.size.y).Cells;

    /// <summary>What the player's current task wants from it.</summary>
    public NodeBehaviour? NodeProgress => _nodeEntityState?.Node;

    /// <summary>The clouds over it have gone.</summary>
    public bool IsDiscovered { get; private set; }

    /// <summary>It can be seen, perhaps through thin clouds.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Only then can it be tapped.</summary>
    public override int tapPriority => Spawned && IsDiscovered ? base.tapPriority : IDefaultTapHandler.Untappable;

    protected ENodeEntityState? NodeEntityState => _nodeEntityState;

    protected bool IsSeen => IsVisible || _isLandmark;

    protected ExpeditionSceneGoalHint? Hint => ExpeditionSceneGoalHint.Get(Scene);

    /// <summary>Before everything else has its say, it has one of its own.</summary>
    protected virtual bool HasInteractionTooltip => false;

    /// <summary>Thin clouds lie over it.</summary>
    public void Show()
    {
        IsVisible = Object.Active = true;
        ShowCloud();
        ShowView().Forget();
    }

    /// <summary>The clouds have gone.</summary>
    public virtual void Discover()
    {
        IsDiscovered = true;
        ShowCloud();
    }

    public void AddCustomFlags(ExpeditionSceneGrid.Flags flags) => ForEachCell((ref cell) => cell.AddFlag(flags));

    public void RemoveCustomFlags(ExpeditionSceneGrid.Flags flags) => ForEachCell((ref cell) => cell.RemoveFlag(flags));

    /// <summary>From now on a task says what a tap on it does.</summary>
    public TState AddNodeEntityState<TState>(NodeBehaviour node) where TState : ENodeEntityState, new()
    {
        var state = ENodeEntityState.Create<TState>(node);
        _nodeEntityState = state;
        OnNodeEntityStateChanged();
        return state;
    }

    /// <summary>The task is over. That of another one stays.</summary>
    public void RemoveNodeEntityState(NodeBehaviour node)
    {
        if (_nodeEntityState?.Node != node)
            return;
        _nodeEntityState = null;
        OnNodeEntityStateChanged();
    }

    /// <summary>The player is led here.</summary>
    /// <param name="canShowHint">A sign stands here even if nothing can be done yet.</param>
    public async Task ShowTooltip(bool canShowHint)
    {
        if (Object.IsLive && IsDiscovered && HasInteractionTooltip)
        {
            await ShowInteractionTooltip();
            return;
        }
        if (!canShowHint)
            return;
        Object.Active = true;
        View.Alive()?.Object.Active = IsSeen;
        _hintTooltip ??= ui.AddUI(new ExpeditionHintTooltip(), 0);
        if (!_hintTooltip.Shown)
            await _hintTooltip.Show(this);
    }

    /// <summary>The player was here, or goes elsewhere.</summary>
    public virtual void CloseTooltip()
    {
        if (_hintTooltip is { Shown: true })
            _hintTooltip.Close();
        View.Alive()?.Object.Active = true;
        Object.Active = IsSeen && Spawned;
    }

    public override LString GetName() => Data.caption;

    protected virtual Task ShowInteractionTooltip() => Task.CompletedTask;

    protected virtual void OnNodeEntityStateChanged() { }

    /// <summary>Loads how it looks now.</summary>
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
        AddCustomFlags(ExpeditionSceneGrid.Flags.Blocked);
        ForEachCell((ref cell) => cell.Remove(this));
        Object.Active = false;
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ui.CenterOffset = Data.uiOffset == default ? new(0, View!.Bounds.Max.Y, 0) : Data.uiOffset;
        ShowCloud();
    }

    protected override async Task OnTap()
    {
        Hint?.TryCloseHint(this);
        using var locked = Lock();
        if (_nodeEntityState is { } state)
            await state.OnTap(this);
    }

    /// <summary>Changes all cells that the entity covers. Does nothing outside an expedition's scene.</summary>
    void ForEachCell(ExpeditionSceneGrid.CellAction action)
    {
        if (ExpeditionSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Cells)
                action(ref grid[cell]);
    }

    void ShowCloud()
    {
        if (View.Alive() is not { } view)
            return;
        bool isHazy = IsVisible && !IsDiscovered && !_isLandmark;
        float tint = GlobalContent.instance?.expeditionTint ?? 0;
        view.secondaryColor = isHazy ? new(tint, tint, tint, 0) : default;
        view.underCloud = isHazy;
    }
}
