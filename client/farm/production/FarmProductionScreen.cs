using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for a farm building, such as seeds for a field. By default, a click outside closes it and acts on the clicked object.</summary>
/// <remarks>This part lists the tools. The others explain a tool in a tooltip, and receive the presses on the world beside the panel.</remarks>
public abstract partial class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T>, IWorldTool, IGestureControl where T : ProductionEntityBehaviour
{
    /// <param name="layout">Arranges the tiles of the tools, for example in a row.</param>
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

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
    public IEnumerable<ProductionItemView> Tools => ItemsList.Elements;
    protected virtual LString Header => Entity.Data.caption;

    /// <summary>The tiles of the tools. Derived classes fill the list and place its container in the panel.</summary>
    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    /// <summary>The same tool as <see cref="ProductionScreen.CurrentTool"/>, with the members of farm tools. Only valid while a tool is in use.</summary>
    protected IFarmProductionTool currentTool => (IFarmProductionTool)CurrentTool!;

    public virtual Task Setup(T entity)
    {
        Entity = entity;
        entity.PlayDialogSound();
        panel.Board.Localized(Header);
        return Task.CompletedTask;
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

    public override void Close()
    {
        // Stops a camera move that would have kept the building visible above the panel.
        WorldController.Instance!.CameraController.StopControl(WorldCameraController.ControlCoroutineType.Nudge);
        base.Close();
    }

    /// <summary>Updates the panel to the current state of the building.</summary>
    protected abstract void OnRefresh();

    protected abstract void ClickTool(ProductionItemView view);

    /// <summary>Returns all recipes that the player can use, and the one that will be unlocked next. Sorted by level.</summary>
    protected static IEnumerable<RecipeData> GetListed(BuildingRecipesData recipes) =>
        recipes.elements.OrderBy(recipe => recipe.level).Take(recipes.elements.Count(recipe => recipe.CanUse) + 1);
}
