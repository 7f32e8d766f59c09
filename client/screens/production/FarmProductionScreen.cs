using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>The panel of one building of the farm, with the recipes that it knows as tools.</summary>
public abstract class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T> where T : ProductionEntityBehaviour
{
    /// <param name="tileSize">Of a tool.</param>
    /// <param name="layout">How the tools stand.</param>
    protected FarmProductionScreen(Vector2 tileSize, Component layout)
    {
        ItemsList = new(() => new ProductionItemView(tileSize.X, tileSize.Y) { Clicked = ClickTool }) { container = new Panel { With = [layout] } };
        SubscribeWhenActive(OnRefresh).To<Recipes>().To<Inventory>().To<Perks>();
    }

    /// <summary>It is there while the screen is open.</summary>
    public T Entity { get; protected set; } = null!;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    protected IFarmProductionTool? currentTool => (IFarmProductionTool?)CurrentTool;

    public virtual Task Setup(T entity)
    {
        Entity = entity;
        panel.Board.Localized(Header);
        return Task.CompletedTask;
    }

    /// <summary>The tile of a recipe; none when it isn't listed.</summary>
    public ProductionItemView? GetItemView(RecipeData recipe) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Data == recipe);

    /// <summary>The tile of a tool, which is known by its picture.</summary>
    public ProductionItemView? GetToolView(ProductionToolData tool) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == tool.icon.guid);

    protected virtual LString Header => Entity.Data.caption;

    protected abstract void ClickTool(ProductionItemView view);

    /// <summary>Shows the building as it is now.</summary>
    protected abstract void OnRefresh();

    /// <summary>All recipes that the player has, and the next one to come.</summary>
    protected static IEnumerable<RecipeData> GetListed(BuildingRecipesData recipes)
    {
        bool isLockedListed = false;
        foreach (var recipe in recipes.elements.OrderBy(recipe => recipe.level))
        {
            if (!recipe.CanUse && isLockedListed)
                continue;
            isLockedListed |= !recipe.CanUse;
            yield return recipe;
        }
    }
}
