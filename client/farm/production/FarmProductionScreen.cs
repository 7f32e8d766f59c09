using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for a farm building, such as seeds for a field. A click outside closes the panel, and then acts on the clicked object.</summary>
/// <remarks>This part contains the tiles of the tools and their tooltip. The other part handles presses on the world beside the panel.</remarks>
public abstract partial class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T>, IWorldTool, IGestureControl where T : ProductionEntityBehaviour
{
    /// <summary>The tile under the pointer, or null.</summary>
    ProductionItemView? _hovered;

    protected FarmProductionScreen(Vector2 tileSize, Component layout)
    {
        ItemsList = new(() => new ProductionItemView(tileSize.X, tileSize.Y) { Clicked = ClickTool, Pointed = OnPointed })
        {
            container = new Panel { With = [layout] }
        };
        panel.Object.AddChild(Tip);
        SubscribeWhenActive(OnRefresh).To<Recipes>().To<Inventory>().To<Perks>();
    }

    /// <summary>The building whose panel is open. Only valid while the screen is open.</summary>
    public T Entity { get; protected set; } = null!;

    public IEnumerable<ProductionItemView> Tools => ItemsList.Elements;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>True, because players often press the next building while the request for the previous one is still running. The press then waits.</summary>
    internal override bool KeepsEarlyPresses => active;

    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    /// <summary>The tool that the player is using, as a farm tool, because these panels contain no others. Only valid while a tool is in use.</summary>
    protected IFarmProductionTool currentTool => (IFarmProductionTool)CurrentTool!;

    protected virtual LString Header => Entity.Data.caption;

    protected ProductionItemTooltip Tip { get; } = new() { Object = { Active = false } };

    /// <summary>The tile under the pointer if its tool needs the tooltip, otherwise null. Also null during a restart, when no profile is loaded.</summary>
    protected ProductionItemView? TipTarget => Profile.current != null && _hovered is { IsRunning: true, Tool: { } tool } && NeedsTip(tool) ? _hovered : null;

    public virtual Task Setup(T entity)
    {
        Entity = entity;
        entity.PlayDialogSound();
        panel.Board.Localized(Header);
        return Task.CompletedTask;
    }

    public override void Close()
    {
        // Stops a camera move that would have kept the building visible above the panel.
        WorldController.Instance!.CameraController.StopControl(WorldCameraController.ControlCoroutineType.Nudge);
        base.Close();
    }

    public ProductionItemView? GetItemView(RecipeData recipe) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Data == recipe);

    /// <summary>Returns the tile of a tool, or null if the tool isn't listed. Compares the icons, because each tool of a panel has its own.</summary>
    public ProductionItemView? GetToolView(ProductionToolData tool) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == tool.icon.guid);

    protected internal override Task OnActivate(bool push)
    {
        Entity.Scene!.StartWorldTool(this);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        Entity.Scene!.StopWorldTool(this);
        return done;
    }

    /// <summary>Updates the panel to the current state of the building.</summary>
    protected abstract void OnRefresh();

    protected abstract void ClickTool(ProductionItemView view);

    /// <summary>Returns whether a tool needs the tooltip while the pointer is on its tile. By default only locked tools do.</summary>
    protected virtual bool NeedsTip(IFarmProductionTool tool) => tool.RequiredLevel > 0;

    protected virtual void UpdateTip()
    {
        Tip.Object.Active = TipTarget != null && !DragActive;
        if (Tip.Object.Active)
            Tip.ShowOver(TipTarget!, panel);
    }

    /// <summary>Returns all recipes that the player can use, and the one that will be unlocked next. Sorted by level.</summary>
    protected static IEnumerable<RecipeData> GetListed(BuildingRecipesData recipes)
    {
        var sorted = recipes.elements.OrderBy(recipe => recipe.level).ToList();
        var next = sorted.Find(recipe => !recipe.CanUse);
        return sorted.Where(recipe => recipe.CanUse || recipe == next);
    }

    /// <summary>Called when the pointer enters a tile or leaves it. The next tile may be entered before the previous one is left.</summary>
    void OnPointed(ProductionItemView tile, bool isOver)
    {
        var targetBefore = TipTarget;
        if (isOver)
            _hovered = tile;
        else if (tile == _hovered)
            _hovered = null;
        if (TipTarget != targetBefore && !DragActive)
            UpdateTip();
    }
}
