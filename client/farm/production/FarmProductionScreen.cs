using Corvane.Farm;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel that shows the recipes of a farm building as tools. A click outside closes the panel, and then acts on the clicked object.</summary>
public abstract class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T>, IWorldTool, IGestureControl where T : ProductionEntityBehaviour
{
    /// <summary>The latest press on the world.</summary>
    Press _press = new(default, null);

    /// <summary>The tile under the pointer, or null.</summary>
    ProductionItemView? _pointed;

    /// <param name="tileSize">The size of a tool's tile, in UI units.</param>
    /// <param name="layout">The layout group that arranges the tiles.</param>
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

    /// <summary>The tiles of all tools in the panel.</summary>
    public IEnumerable<ProductionItemView> Tools => ItemsList.Elements;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    internal override bool KeepsEarlyPresses => active;

    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    /// <summary>The tooltip that explains a tool.</summary>
    protected ProductionItemTooltip Tip { get; } = new() { Object = { Active = false } };

    /// <summary>The tile of the tool under the pointer, or null if the tool needs no tooltip. Also null during a restart, when no profile is loaded.</summary>
    protected ProductionItemView? Pointed => Profile.current != null && _pointed is { IsRunning: true, Tool: { } tool } && NeedsTip(tool) ? _pointed : null;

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

    Task<bool> IWorldTool.TryEnd() => CloseForOutsideClick();

    /// <summary>Returns the handler for a press on the world. While the panel slides away, the objects of the world handle presses as usual.</summary>
    /// <remarks>While the panel is locked, presses on it also reach this method. They are ignored, so that they don't affect objects behind it.</remarks>
    IGestureControl? IWorldTool.Tap(Vector2 point)
    {
        if (IsLeaving)
            return ((IWorldTool)Entity.Scene!).Tap(point);
        if (!HasPanelAt(point))
            return this;
        App.Pointers.Ignore(Object, "the panel is locked");
        return null;
    }

    /// <summary>Whether a drag ends the gesture and moves the camera. False while the player is using a tool.</summary>
    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new Press(point, Entity.Scene!.RaycastTap(point));
        // Ignores the second click of a double click if the first one has used a tool on the same object.
        if (_press.HasUsedTool && press.Target == _press.Target && App.Pointers.IsSecondClick(_press.Since))
            App.Pointers.Ignore(Object, "the click before it used the tool in the same place");
        else
            Begin(_press = press).Forget();
    }

    void IGestureControl.PassOver(Vector2 point)
    {
        if (!DragActive)
            return;
        MoveToolPicture(point);
        OnDragInternal(point);
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        _press.IsClick = touchUp;
        if (!_press.IsEarly)
            End(_press);
    }

    public override void Close()
    {
        // Stops a camera move that would have kept the building visible above the panel.
        WorldController.Instance!.CameraController.StopYielding();
        base.Close();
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

    /// <summary>Called when the player presses the world. Overrides can start a tool.</summary>
    protected virtual void StartPress(Vector2 point) { }

    /// <summary>Whether the player has used the tool. By default, taking the tool is enough; overrides can check whether it was used on a building.</summary>
    protected virtual bool HasUsedTool => true;

    protected virtual void TapWorld(Press press) => Entity.Scene!.TapBesideSubject(press.Target);

    /// <summary>Returns the tile of a recipe, or null if the recipe isn't listed.</summary>
    public ProductionItemView? GetItemView(RecipeData recipe) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Data == recipe);

    /// <summary>Returns the tile of a tool, or null if the tool isn't listed. Tools are compared by their icons.</summary>
    public ProductionItemView? GetToolView(ProductionToolData tool) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == tool.icon.guid);

    protected virtual LString Header => Entity.Data.caption;

    protected abstract void ClickTool(ProductionItemView view);

    /// <summary>Returns whether a tooltip must explain the tool while the pointer is on its tile. By default only for locked tools.</summary>
    protected virtual bool NeedsTip(IFarmProductionTool tool) => tool.RequiredLevel > 0;

    protected virtual void PlaceTip()
    {
        Tip.Object.Active = Pointed != null && !DragActive;
        if (Tip.Object.Active)
            Tip.ShowOver(Pointed!, panel);
    }

    /// <summary>Updates the panel to the current state of the building.</summary>
    protected abstract void OnRefresh();

    /// <summary>Returns all recipes that the player can use, and the one that will be unlocked next.</summary>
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

    void OnPointed(ProductionItemView view, bool isOver)
    {
        var before = Pointed;
        if (isOver || view == _pointed)
            _pointed = isOver ? view : null;
        if (Pointed != before && !DragActive)
            PlaceTip();
    }

    async Task Begin(Press press)
    {
        if (Locked && !await WaitForUnlock(press))
        {
            App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
            return;
        }
        StartPress(press.Point);
        press.HasUsedTool = DragActive;
        if (press.IsClick != null)
            End(press);
    }

    /// <summary>Waits until the screen is unlocked, so that presses during a request aren't lost. Players often continue with the next field at once.</summary>
    /// <returns>False if the panel has closed in the meantime, or if the press has become a drag of the camera.</returns>
    async Task<bool> WaitForUnlock(Press press)
    {
        press.IsEarly = true;
        while (Locked && !IsDestroyed)
            await 0f;
        press.IsEarly = false;
        return active && !IsLeaving && (press.IsClick ?? WorldController.Touch != null);
    }

    void End(Press press)
    {
        if (DragActive)
        {
            press.HasUsedTool &= HasUsedTool;
            EndDrag();
        }
        else if (press is { IsClick: true, HasUsedTool: false } && !Locked
            && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, press.Target ?? Entity))
            TapWorld(press);
    }

    /// <summary>A press on the world.</summary>
    /// <param name="point">The position at which the press began, in screen pixels.</param>
    /// <param name="target">The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</param>
    protected sealed class Press(Vector2 point, IDefaultTapHandler? target)
    {
        public Vector2 Point => point;
        public IDefaultTapHandler? Target => target;
        public double Since { get; } = App.Pointers.Now;

        /// <summary>Whether the press is waiting until the screen is unlocked.</summary>
        public bool IsEarly { get; set; }

        /// <summary>Whether the press has used a tool.</summary>
        public bool HasUsedTool { get; set; }

        /// <summary>Whether the press ended with the release of the pointer. False if it became a drag of the camera, null while it lasts.</summary>
        public bool? IsClick { get; set; }
    }
}
