using Corvane.Farm;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a factory: its recipes, the ingredients of the chosen one, the machine with its queue, and the shelf with finished products.</summary>
/// <remarks>The other part shows the remaining time of the recipe in the machine, and lets the player finish it for diamonds.</remarks>
public sealed partial class FactoryScreen : FarmProductionScreen<FactoryEntityBehaviour>
{
    static readonly Lkey Make = "Make";
    static readonly Lkey QueueFull = "All places are taken";
    static readonly Lkey OneMoreGood = "Room for one more in the queue";

    readonly HorizontalScrollRectEx _recipes = new() { Horizontal = false };
    readonly FactoryRecipeCard _chosenCard;
    readonly FactoryQueue _queue = new();
    readonly FactoryShelf _shelf;
    readonly BlockButton _upgrades = new(Tone.Honey, radius: 22) { Glyph = "up", FontSize = 32 };

    /// <summary>Whether the next refresh shows the new state without animation.</summary>
    bool _skipAnimations;

    /// <summary>The number of products on the shelf at the last refresh. When it changes, <see cref="Tick"/> refreshes the panel.</summary>
    int _onShelf;

    public FactoryScreen() : base(new(132, 150), new Grid { CellSize = new(132, 150), Gap = new(12), Columns = 4, Padding = new(16, 30) })
    {
        _shelf = new(this, sent: OnRefresh);
        _recipes.Content = ItemsList.container.Rect;
        ListenTo(_recipes);
        _chosenCard = new(MakeButton);
        MakeButton.Clicked = StartChosen;
        Machine.SpeedupButton.Clicked = () => Speedup().Forget();
        _upgrades.Clicked = () => ShowUpgrades().Forget();
        panel.Rect.Size = new(1700, 408);
        panel.Rect.Position = new(0, 20);
        panel.Add(_upgrades.Sized(130, 66).On(Anchor.TopRight, 149, -4));
        var production = new Column
        {
            Gap = 14,
            Children = [new Row { Gap = 16, Children = [Machine.Sized(330, 150), _queue] }, _shelf]
        };
        panel.Content.Add(
            _recipes.Sized(596, 360).In(Anchor.TopLeft, new(10, 4, 0, 0)),
            _chosenCard.Sized(424, 316).In(Anchor.TopLeft, new(616, 32, 0, 0)),
            production.In(Anchor.TopRight, new(0, 32, 26, 0)),
            _shelf.Flights);
        BuyTooltip = new(this, OneMoreGood) { Bought = () => SoundConfig.C.factoryBuyBox.PlayOnceInUI() };
        Object.AddChild(BuyTooltip);
    }

    /// <summary>The chosen recipe, which <see cref="MakeButton"/> starts. Only valid while the screen is open.</summary>
    public RecipeData Chosen { get; private set; } = null!;

    public BlockButton MakeButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 38 }.Localized(Make);

    public FactoryMachine Machine { get; } = new();

    /// <summary>The slots of the queue, including free ones and the one that is for sale.</summary>
    public IEnumerable<FactoryQueueItemView> Queue => _queue.Slots;

    /// <summary>The slots of the shelf, including free ones.</summary>
    public IEnumerable<FactoryReadyItemView> Shelf => _shelf.Slots;

    /// <summary>The tooltip that offers another slot in the queue. It opens when the player clicks that slot.</summary>
    public BuySlotTooltip BuyTooltip { get; }

    public override bool Releasable => false;

    public override ScreenType screenType => ScreenType.Factory;

    protected override bool IsUsedInPanel => true;

    RecipeHostFactory Host => Entity.Recipes!;

    /// <summary>Returns the index of the first free slot for a recipe: 0 is the machine, 1 the first slot of the queue. Returns -1 if there is none.</summary>
    public int GetEmptyIndex() => Array.FindIndex(Host.SnapState().queue, entry => entry?.recipeData == null);

    public override async Task Setup(FactoryEntityBehaviour factory)
    {
        await base.Setup(factory);
        Chosen = factory.RecipeToSelect is { CanUse: true } sought ? sought : Host.data.elements.OrderBy(recipe => recipe.level).First();
        factory.RecipeToSelect = null;
        _skipAnimations = true;
        _shelf.Flights.Object.DestroyChildren();
        UpdateLevel();
        WorldController.Instance!.KeepInSight(factory, .53f);
    }

    protected internal override Task OnActivate(bool push)
    {
        Entity.SetOutline(true);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        Entity.SetOutline(false);
        _shelf.Send().Forget();
        return done;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
        OwnWhileEnabled(App.PauseChanged.Follow(OnApplicationPause));
    }

    protected override void OnRefresh()
    {
        if (Entity.IsDestroyed)
            return;
        ItemsList.SetData(GetListed(Host.data).Select(recipe => new PushItemProductionTool(recipe)));
        ShowChosen();

        var snap = Host.SnapState();
        var current = snap.queue[0] is { recipeData: not null } running ? running : null;
        Machine.SetData(current, Host.IsFullStorage, _skipAnimations);
        _queue.SetData([.. GetQueue(snap, current)]);
        // If a product has just been finished, its slot stays empty until Play has moved it there.
        _shelf.Refresh(snap.readyBuffer, isArriving: Machine.IsReadyAnimation);
        Machine.Play(_shelf);
        _skipAnimations = false;
        _onShelf = Host.Ready;
        ShowTime();
    }

    /// <summary>Returns the slots of the queue, and another one if the player can buy it.</summary>
    IEnumerable<FactoryQueueItemView.Data> GetQueue(RecipesHostFactorySnapState snap, IdRecipeData? current)
    {
        foreach (var entry in snap.queue.Skip(1))
            yield return new(entry, current, _skipAnimations);
        if (snap.canUpgrade && Host.NextSlotInfo is { } next)
            yield return new(
                null, null, _skipAnimations,
                new(next.cost[0], () => BuyTooltip.Show(_queue.Slots.Last().Rect, Host, next.cost), IsFlat: snap.queue.Length > FactoryQueue.SingleRow));
    }

    protected override void ClickTool(ProductionItemView view)
    {
        if (view.Tool is not { CanUse: true, Data: { } recipe })
        {
            view.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        Chosen = recipe;
        ShowChosen();
    }

    void ShowChosen()
    {
        foreach (var view in ItemsList.Elements)
            view.IsChosen = view.Tool?.Data == Chosen;
        _chosenCard.Show(Chosen);
    }

    protected override void OnStartDragInternal()
    {
        // Sends the request for products that the player has just taken off the shelf, because the new recipe may need them.
        _shelf.Send().Forget();
        if (!IsDraggedOut)
            return;
        int free = GetEmptyIndex();
        if (free == 0)
            Machine.Opened = true;
        else if (free > 0)
            _queue.GetSlot(free - 1).StartBlinkIcon(currentTool!.Data!);
    }

    /// <summary>Starts the recipe if the player has dropped it on the machine or its queue, or has clicked <see cref="MakeButton"/>.</summary>
    protected override async Task OnEndDragInternal()
    {
        int free = GetEmptyIndex();
        if (free < 0)
        {
            // Not awaited, so that the recipe returns to its tile immediately. There is nothing to send, which is all that the base method would do.
            MessageBoxPopup.ShowMessage(QueueFull).Forget();
            return;
        }
        Machine.Opened = false;
        if (free > 0)
            _queue.GetSlot(free - 1).StopBlinkIcon();
        bool isWanted = !IsDraggedOut || Machine.Rect.ContainsScreen(ToolPosition) || _queue.Rect.ContainsScreen(ToolPosition);
        if (isWanted)
            using (Lock())
                await currentTool!.Apply(Entity, slotId: 0);
        await base.OnEndDragInternal();
    }

    void StartChosen()
    {
        if (Locked)
            return;
        if (GetEmptyIndex() < 0)
        {
            MakeButton.Refuse();
            SimpleBubble.Refuse(Entity, QueueFull);
            return;
        }
        // Uses the recipe like a dragged one, but without a drag, so that OnEndDragInternal starts it immediately.
        StartTool(new PushItemProductionTool(Chosen));
        EndDrag();
    }

    protected override void CollectReadyItem(Vector2 point) => _shelf.TakeBetween(lastGatherDragPoint, point);

    protected override void OnEndGather() => _shelf.Send().Forget();

    void UpdateLevel()
    {
        _upgrades.Object.Active = Host.data.upgrades != null && Host.UpgradesRequirement.Satisfied();
        _upgrades.Text = $"{Entity.Level}";
    }

    async Task ShowUpgrades()
    {
        await ScreenController.Screen<UpgradesScreen>().Show(Entity).WaitForClose();
        UpdateLevel();
    }

    /// <summary>Refreshes the panel without animation when the player restores the minimised window.</summary>
    void OnApplicationPause(bool paused)
    {
        if (paused || !active)
            return;
        _skipAnimations = true;
        OnRefresh();
    }
}
