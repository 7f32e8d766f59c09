using Corvane.Farm;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of one building of the farm, with the recipes that it knows as tools. A tap beside it ends the work and goes on to what it met.</summary>
public abstract class FarmProductionScreen<T> : ProductionScreen, IScreenSetup<T>, IWorldTool, IGestureControl where T : ProductionEntityBehaviour
{
    /// <summary>The latest one on the world.</summary>
    Press _press = new(default, null);

    /// <summary>The tile under the pointer.</summary>
    ProductionItemView? _pointed;

    /// <param name="tileSize">Of a tool.</param>
    /// <param name="layout">How the tools stand.</param>
    protected FarmProductionScreen(Vector2 tileSize, Component layout)
    {
        ItemsList = new(() => new ProductionItemView(tileSize.X, tileSize.Y) { Clicked = ClickTool, Pointed = OnPointed }) { container = new Panel { With = [layout] } };
        panel.Object.AddChild(Tip);
        SubscribeWhenActive(OnRefresh).To<Recipes>().To<Inventory>().To<Perks>();
    }

    /// <summary>It is there while the screen is open.</summary>
    public T Entity { get; protected set; } = null!;

    /// <summary>The tiles of all that can be done here.</summary>
    public IEnumerable<ProductionItemView> Tools => ItemsList.Elements;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    internal override bool KeepsEarlyPresses => active;

    protected SimpleList<ProductionItemView, IFarmProductionTool> ItemsList { get; }

    /// <summary>Explains a tool.</summary>
    protected ProductionItemTooltip Tip { get; } = new() { Object = { Active = false } };

    /// <summary>The tile under the pointer, if it has to be explained. None when the game restarts: the pointer leaves the tile then, and nobody knows any more what is locked.</summary>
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

    Task<bool> IWorldTool.TryEnd() => GiveWay();

    /// <summary>While the panel slides away, the world answers as ever. Presses on the panel come here while it is locked, and mean nothing that lies behind it.</summary>
    IGestureControl? IWorldTool.Tap(Vector2 point) => IsLeaving ? ((IWorldTool)Entity.Scene!).Tap(point) : HasPanelAt(point) ? null : this;

    /// <summary>A tool that is swept over the world holds it still.</summary>
    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new Press(point, Entity.Scene!.RaycastTap(point));
        // The second click of two does nothing to what the first has sown.
        if (!_press.HasWorked || press.Met != _press.Met || press.Since - _press.Since >= ClickDelay.SecondClickTime)
            Begin(_press = press).Forget();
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
        _press.IsClick = touchUp;
        if (!_press.IsEarly)
            End(_press);
    }

    public override void Close()
    {
        // Nothing needs the room any more that the view still makes.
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

    /// <summary>The world was pressed. It may start a tool.</summary>
    protected virtual void StartPress(Vector2 point) { }

    /// <summary>The tool in the hand has met something that it is for.</summary>
    protected virtual bool HasUsedTool => true;

    protected virtual void TapWorld(Press press) => Entity.Scene!.TapBesideSubject(press.Met);

    /// <summary>The tile of a recipe; null when it isn't listed.</summary>
    public ProductionItemView? GetItemView(RecipeData recipe) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Data == recipe);

    /// <summary>The tile of a tool, which is known by its picture.</summary>
    public ProductionItemView? GetToolView(ProductionToolData tool) => ItemsList.Elements.FirstOrDefault(view => view.Tool?.Icon == tool.icon.guid);

    protected virtual LString Header => Entity.Data.caption;

    protected abstract void ClickTool(ProductionItemView view);

    /// <summary>The player is told what it is as soon as they point at it. What is locked shows only a lock.</summary>
    protected virtual bool NeedsTip(IFarmProductionTool tool) => tool.RequiredLevel > 0;

    protected virtual void PlaceTip()
    {
        Tip.Object.Active = Pointed != null && !DragActive;
        if (Tip.Object.Active)
            Tip.ShowOver(Pointed!, panel);
    }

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
        if (Locked && !await HasTurn(press))
            return;
        StartPress(press.Point);
        press.HasWorked = DragActive;
        if (press.IsClick != null)
            End(press);
    }

    /// <summary>One that comes while a request is under way counts when its answer is there: nobody waits for that before the next field.</summary>
    /// <returns>False when the panel has closed meanwhile, or the camera has got the press.</returns>
    async Task<bool> HasTurn(Press press)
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
            press.HasWorked &= HasUsedTool;
            EndDrag();
        }
        else if (press is { IsClick: true, HasWorked: false } && !Locked && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, Entity))
            TapWorld(press);
    }

    /// <param name="point">Where the pointer went down.</param>
    /// <param name="met">What lay there then: the view may move.</param>
    protected sealed class Press(Vector2 point, IDefaultTapHandler? met)
    {
        public Vector2 Point => point;
        public IDefaultTapHandler? Met => met;
        public double Since { get; } = App.Pointers.Now;

        /// <summary>It waits for its turn.</summary>
        public bool IsEarly { get; set; }

        /// <summary>It has used a tool.</summary>
        public bool HasWorked { get; set; }

        /// <summary>It was lifted where it began. Null while it lasts.</summary>
        public bool? IsClick { get; set; }
    }
}
