using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>
/// A panel of tools at the bottom, while the world above stays in reach. A tool is dragged out and swept over buildings;
/// one that was chosen by a click works wherever the player presses.
/// </summary>
public abstract class ProductionScreen : UIScreen, IWorldTool, IGestureControl
{
    const float TileWidth = 150, Gap = 18, Padding = 26, MostTiles = 8.5f;

    /// <summary>Of the panel, beside its paper.</summary>
    const float Frame = 18;

    /// <summary>Half the width of the tooltip, which stays on the screen.</summary>
    const float HalfTip = 225;

    /// <summary>Above the paper: the chosen tile stands up.</summary>
    const float Room = 30;

    /// <summary>In heights of the screen. What is farther away doesn't fit above the panel.</summary>
    const float FarthestNeighbour = .4f;

    /// <summary>In cells: a fast pointer skips some between two frames.</summary>
    const float SweepStep = .2f;

    readonly BottomPanel _panel = new();
    readonly ToolScroll _scroll = new() { With = [new TouchArea()] };
    readonly Row _row = new() { Gap = Gap, FitsWidth = true, Align = new(0, 1) };
    readonly ProductionItemTooltip _tip = new();
    readonly Image _dragged = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(130) }, Object = { Active = false } };
    readonly List<(IFarmProductionTool Tool, ItemTile Tile)> _tools = [];

    IFarmProductionTool? _chosen;
    ProductionEntityBehaviour? _under;
    Vector2? _lastPoint;
    bool _isSweeping, _hasApplied;

    protected ProductionScreen()
    {
        _panel.Closing = Close;
        _scroll.Rect.Anchor = Anchor.Fill;
        _scroll.Rect.Margins = new(4, -Room, 4, 0);
        _scroll.Content = _row.Rect;
        _scroll.Taken = TakeTool;
        _scroll.Moved = MoveTool;
        _scroll.Dropped = _ => DropTool();
        _scroll.Changed = _ => PlaceTip();
        _panel.Content.Object.AddChild(_scroll);
        _panel.Object.AddChild(_tip);
        Children = [_panel, _dragged];
        SubscribeWhenActive(Refresh).To<Recipes>();
    }

    /// <summary>It is there while the screen is open.</summary>
    public ProductionEntityBehaviour Entity { get; private set; } = null!;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    bool IGestureControl.stopOnDrag => !_isSweeping;

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    /// <summary>What can be done with the building now.</summary>
    protected abstract IEnumerable<IFarmProductionTool> GetTools();

    /// <summary>The tool that is in the hand when the screen opens.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.RequiredLevel == 0);

    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>Stays open when there is something else to do with the building.</summary>
    protected virtual bool OffersNextStep => false;

    /// <summary>Buildings of the same kind, which the tools work on, too.</summary>
    bool IsSameKind(ProductionEntityBehaviour entity) => entity.GetType() == Entity.GetType();

    protected override void Arrange()
    {
        _panel.Object.Scale = new(FitWidth(_panel.Rect.Size.X + 40));
        PlaceTip();
    }

    protected Task Setup(ProductionEntityBehaviour entity, LString title)
    {
        Outline(null);
        Entity = entity;
        _panel.Board.Localized(title);
        Scene.StartWorldTool(this);
        ShowTools([.. GetTools()]);
        KeepInSight();
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Only now is it known where the tile of the tool lies.
        PlaceTip();
        return opening;
    }

    protected internal override Task OnClose()
    {
        Scene.StopWorldTool(this);
        Outline(null);
        return base.OnClose();
    }

    void IWorldTool.StopTool() { }

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        _isSweeping = _chosen != null && EntityAt(point, _chosen) != null;
        StartSweep();
        if (_isSweeping)
            Sweep(point);
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds)
    {
        if (_isSweeping)
            Sweep(point);
        return true;
    }

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (_isSweeping)
        {
            // The last frame may have been a while ago.
            Sweep(point);
            _isSweeping = false;
            EndSweep(_chosen);
        }
        else if (touchUp)
            TapWorld(point);
    }

    /// <summary>Another building of the kind is selected; anything else ends the work here and gets the tap.</summary>
    void TapWorld(Vector2 point)
    {
        if (EntityAt(point) is { } same)
        {
            if (same.Host is { CanStart: false, Finished: false })
            {
                same.Tap();
                return;
            }
            Entity = same;
            ShowTools([.. GetTools()]);
            return;
        }
        Close();
        Scene.RaycastTap(point)?.Tap();
    }

    /// <summary>The building under a point of the screen: of those that overlap there, one that suits the tool.</summary>
    ProductionEntityBehaviour? EntityAt(Vector2 point, IFarmProductionTool? tool = null)
    {
        bool Fits(ProductionEntityBehaviour entity) => IsSameKind(entity) && tool?.Suits(entity) != false;
        if (Scene.PlayerMap.GetEntity(WorldController.Instance!.ScreenToFieldPos(point)) is ProductionEntityBehaviour onGround && Fits(onGround))
            return onGround;
        foreach (var hit in Scene.Raycast(point))
            if (hit.Object.GetAbove<ProductionEntityBehaviour>() is { } entity && Fits(entity))
                return entity;
        return null;
    }

    /// <summary>The tools work on neighbours, too: those in front of the building must not lie behind the panel.</summary>
    void KeepInSight()
    {
        var world = WorldController.Instance!;
        float Height(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition).Y / App.Window.Size.Y;
        float inFront = Scene.PlayerMap.PlayerEntities.OfType<ProductionEntityBehaviour>().Where(IsSameKind)
            .Max(neighbour => Height(Entity) - Height(neighbour) is < FarthestNeighbour and var below ? below : 0);
        world.KeepInSight(Entity, MathF.Max(.46f, .34f + inFront));
    }

    void TakeTool(PointerEvent e)
    {
        var found = _tools.Find(entry => entry.Tile == e.Pressed?.GetAbove<ItemTile>());
        if (found.Tool is not { } tool || !Choose(found.Tool, found.Tile))
            return;
        _dragged.Sprite = App.Assets.Get<Sprite>(tool.Icon);
        _dragged.Object.Active = true;
        _dragged.Pop();
        _tip.Object.Active = false;
        StartSweep();
        MoveTool(e);
    }

    void MoveTool(PointerEvent e)
    {
        if (!_dragged.Object.Active)
            return;
        if (Rect.FromScreen(e.Position, out var place))
            _dragged.Rect.Position = place;
        if (!_panel.Rect.ContainsScreen(e.Position))
            Sweep(e.Position);
    }

    void DropTool()
    {
        if (!_dragged.Object.Active)
            return;
        _dragged.Object.Active = false;
        _tip.Object.Active = true;
        EndSweep(_chosen);
    }

    void StartSweep()
    {
        _lastPoint = null;
        _under = null;
        _hasApplied = false;
    }

    /// <summary>Works on every building between the last point and this one, once for each time that the pointer comes over it.</summary>
    void Sweep(Vector2 point)
    {
        var from = _lastPoint ?? point;
        _lastPoint = point;
        var world = WorldController.Instance!;
        int steps = 1 + (int)(Vector2.Distance(world.ScreenToFieldPos(from), world.ScreenToFieldPos(point)) / SweepStep);
        for (int i = 1; i <= steps; i++)
        {
            var entity = EntityAt(Vector2.Lerp(from, point, i / (float)steps), _chosen);
            if (entity == _under)
                continue;
            _under = entity;
            if (entity != null)
                TryApply(_chosen!, entity);
        }
    }

    void TryApply(IFarmProductionTool tool, ProductionEntityBehaviour entity)
    {
        if (tool.Obstacle(entity) is { } obstacle)
        {
            SimpleBubble.Refuse(entity, obstacle);
            return;
        }
        tool.Apply(entity);
        _hasApplied = true;
    }

    /// <summary>When nothing is left to do with the tool, neither is there for the screen, unless it has another one.</summary>
    void EndSweep(IFarmProductionTool? tool)
    {
        if (!_hasApplied || tool == null || Scene.PlayerMap.PlayerEntities.Any(entity => entity is ProductionEntityBehaviour same && IsSameKind(same) && tool.Suits(same)))
            return;
        if (OffersNextStep && GetTools().ToArray() is { Length: > 0 } next)
            ShowTools(next);
        else
            Close();
    }

    bool Choose(IFarmProductionTool tool, ItemTile tile)
    {
        if (tool.RequiredLevel > 0)
        {
            tile.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return false;
        }
        _chosen = tool;
        OnChosen(tool);
        ShowChosen();
        return true;
    }

    /// <summary>A click takes the tool in the hand, and works on the selected building at once.</summary>
    void ClickTool(IFarmProductionTool tool, ItemTile tile)
    {
        if (!Choose(tool, tile) || !tool.Suits(Entity))
            return;
        StartSweep();
        TryApply(tool, Entity);
        EndSweep(tool);
    }

    void Refresh()
    {
        foreach (var (tool, tile) in _tools)
            tile.Count = tool.Count?.ToString() ?? "";
        Outline(_chosen);
    }

    void ShowTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        foreach (var (_, tile) in _tools)
            tile.DestroyObject();
        _tools.Clear();
        foreach (var tool in tools)
        {
            var tile = new ItemTile(tool.Icon, TileWidth)
            {
                Time = tool.Duration.IsZero ? "" : tool.Duration.GetFormatter().Countdown,
                Lock = tool.RequiredLevel > 0 ? GlobalKeys.LevelNumber[tool.RequiredLevel].ToString() : "",
            };
            tile.Clicked = () => ClickTool(tool, tile);
            _tools.Add((tool, tile));
            _row.Object.AddChild(tile);
        }
        _scroll.Horizontal = tools.Count > MostTiles;
        float tiles = MathF.Min(tools.Count, MostTiles) * (TileWidth + Gap) - Gap, width = MathF.Max(480, tiles + 2 * Padding);
        float side = (width - tiles) / 2;
        _row.Padding = new(side, Room + 22, side, 0);
        _panel.Rect.Size = new(width + 2 * Frame, 252);
        _chosen = GetDefaultTool(tools);
        Arrange();
        ShowChosen();
        Refresh();
    }

    void ShowChosen()
    {
        foreach (var (tool, tile) in _tools)
            tile.IsChosen = tool == _chosen;
        _tip.Object.Active = _chosen != null;
        if (_chosen != null)
            _tip.Show(_chosen);
        Outline(_chosen);
        PlaceTip();
    }

    void PlaceTip()
    {
        if (_tools.Find(entry => entry.Tool == _chosen).Tile is not { } tile || !IsRunning)
            return;
        Rect.LayoutNow();
        var place = tile.Rect.In(_panel.Rect);
        float half = _panel.Rect.Width / 2;
        float x = place.Center.X;
        float reach = ScreenWidth / 2 / _panel.Object.Scale.X - HalfTip;
        // The title stands at the left.
        _tip.Rect.Position = new(Math.Clamp(x, -reach, reach), _panel.Rect.Height / 2 + (x < 340 - half ? 62 : 22));
    }

    /// <summary>All buildings that wait for the tool; without one, none.</summary>
    void Outline(IFarmProductionTool? tool)
    {
        if (Entity == null)
            return;
        foreach (var entity in Scene.PlayerMap.PlayerEntities)
            if (entity is ProductionEntityBehaviour same && IsSameKind(same))
                same.SetOutline(tool?.Suits(same) == true);
    }
}
