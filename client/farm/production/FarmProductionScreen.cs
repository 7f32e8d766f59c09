using Corvane.Farm;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of one building of the farm, with the recipes that it knows as tools. A tap beside it ends the work and goes on to what it met.</summary>
public abstract class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T>, IWorldTool, IGestureControl where T : ProductionEntityBehaviour
{
    /// <summary>What lay under the pointer as it went down.</summary>
    IDefaultTapHandler? _met;

    /// <param name="tileSize">Of a tool.</param>
    /// <param name="layout">How the tools stand.</param>
    protected FarmProductionScreen(Vector2 tileSize, Component layout)
    {
        ItemsList = new(() => new ProductionItemView(tileSize.X, tileSize.Y) { Clicked = ClickTool }) { container = new Panel { With = [layout] } };
        SubscribeWhenActive(OnRefresh).To<Recipes>().To<Inventory>().To<Perks>();
    }

    /// <summary>It is there while the screen is open.</summary>
    public T Entity { get; protected set; } = null!;

    /// <summary>The tiles of all that can be done here.</summary>
    public IEnumerable<ProductionItemView> Tools => ItemsList.Elements;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    protected IFarmProductionTool? currentTool => (IFarmProductionTool?)CurrentTool;

    public virtual Task Setup(T entity)
    {
        Entity = entity;
        entity.PlayDialogSound();
        panel.Board.Localized(Header);
        return Task.CompletedTask;
    }

    EntityBehaviour? IWorldTool.Subject => DragActive ? null : Entity;

    void IWorldTool.StopTool() => EndDrag();

    Task<bool> IWorldTool.GiveWay() => GiveWay();

    /// <summary>While the panel slides away, the world answers as ever.</summary>
    IGestureControl? IWorldTool.Tap(Vector2 point) => IsLeaving ? ((IWorldTool)Entity.Scene!).Tap(point) : this;

    /// <summary>A tool that is swept over the world holds it still.</summary>
    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        _met = Entity.Scene!.RaycastTap(point);
        if (!Locked)
            StartPress(point);
    }

    void IGestureControl.PassOver(Vector2 point)
    {
        if (!DragActive)
            return;
        MoveHand(point);
        OnDragInternal(point);
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (DragActive)
            EndDrag();
        else if (touchUp && !Locked && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, Entity))
            TapWorld(point);
    }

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

    /// <summary>The world was pressed. It may start a tool.</summary>
    protected virtual void StartPress(Vector2 point) { }

    protected virtual void TapWorld(Vector2 point) => Entity.Scene!.TapBeside(_met);

    /// <summary>The tile of a recipe; null when it isn't listed.</summary>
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
