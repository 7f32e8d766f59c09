using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a factory: its recipes, the ingredients of the chosen one, the machine with its queue, and the shelf with finished products.</summary>
/// <remarks>This part shows the panel. The others start recipes, and show the remaining time and a button that ends it for diamonds.</remarks>
public sealed partial class FactoryScreen : FarmProductionScreen<FactoryEntityBehaviour>
{
    static readonly Lkey Make = "Make";
    static readonly Lkey OneMoreGood = "Room for one more in the queue";

    static readonly Vector2 TileSize = new(132, 150);

    readonly HorizontalScrollRectEx _recipes = new() { Horizontal = false };
    readonly FactoryRecipeCard _chosenCard;
    readonly FactoryQueue _queue;
    readonly FactoryShelf _shelf;
    readonly BlockButton _upgrades = new(Tone.Honey, radius: 22) { Glyph = "up", FontSize = 32 };

    /// <summary>Whether the panel has been refreshed since it was opened. The first refresh isn't animated.</summary>
    bool _hasRefreshed;

    /// <summary>The number of products on the shelf at the last refresh.</summary>
    int _shownProducts;

    public FactoryScreen() : base(TileSize, new Grid { CellSize = TileSize, Gap = new(12), Columns = 4, Padding = new(16, 30) })
    {
        BuyTooltip = new(this, OneMoreGood) { Bought = () => SoundConfig.C.factoryBuyBox.PlayOnceInUI() };
        _chosenCard = new(MakeButton);
        _queue = new(buySlot: (slot, price) => BuyTooltip.Show(slot, Host, price));
        _shelf = new(this, sent: OnRefresh);
        Machine = new() { Shelf = _shelf };
        MakeButton.Clicked = () => StartChosen().Forget();
        Machine.SpeedupButton.Clicked = () => Speedup().Forget();
        _upgrades.Clicked = () => ShowUpgrades().Forget();
        ListenTo(_recipes);
        PlaceParts();
        FollowWhileEnabled(() => VornSchedule.EachSecond(Tick));
        FollowWhileEnabled(() => App.PauseChanged.Follow(OnApplicationPause));
    }

    /// <summary>The chosen recipe, which <see cref="MakeButton"/> starts. Only valid while the screen is open.</summary>
    public RecipeData Chosen { get; private set; } = null!;

    public BlockButton MakeButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 38 }.Localized(Make);

    public FactoryMachine Machine { get; }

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

    public override async Task Setup(FactoryEntityBehaviour factory)
    {
        await base.Setup(factory);
        Chosen = factory.RecipeToSelect is { CanUse: true } sought ? sought : Host.data.elements.OrderBy(recipe => recipe.level).First();
        factory.RecipeToSelect = null;
        _hasRefreshed = false;
        _shelf.Flights.Object.DestroyChildren();
        UpdateLevel();
        // The panel covers the lower half of the window.
        WorldController.Instance!.KeepInSight(factory, lowest: .53f);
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

    protected override void OnRefresh() => Refresh(skipAnimations: !_hasRefreshed);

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

    protected override void CollectReadyItem(Vector2 point) => _shelf.TakePassed(GetPassed<FactoryReadyItemView>(point, _shelf.SlotWidth));

    protected override void OnEndGather() => _shelf.Send().Forget();

    void PlaceParts()
    {
        _recipes.Content = ItemsList.container.Rect;
        var machineAndQueue = new Row { Gap = 16, Children = [Machine.Sized(330, 150), _queue] };
        var production = new Column { Gap = 14, Children = [machineAndQueue, _shelf] };
        panel.Rect.Size = new(1700, 408);
        panel.Rect.Position = new(0, 20);
        panel.Add(_upgrades.Sized(130, 66).On(Anchor.TopRight, 149, -4));
        panel.Content.Add(
            _recipes.Sized(596, 360).In(Anchor.TopLeft, new(10, 4, 0, 0)),
            new Row { Gap = 28, Children = [_chosenCard.Sized(424, 316), production] }.In(Anchor.TopRight, new(0, 32, 26, 0)),
            _shelf.Flights);
        Object.AddChild(BuyTooltip);
    }

    /// <summary>Shows the remaining time. If a product has finished, refreshes the whole panel instead. Called once a second.</summary>
    void Tick()
    {
        if (!active)
            return;
        Host.Collapse();
        // If the panel was already open when the player chose another factory, nothing else refreshes it.
        if (!_hasRefreshed || Host.Ready != _shownProducts)
            OnRefresh();
        else
            ShowTime();
    }

    /// <summary>Refreshes the panel without animation when the player restores the minimised window.</summary>
    void OnApplicationPause(bool paused)
    {
        if (!paused && active)
            Refresh(skipAnimations: true);
    }

    /// <param name="skipAnimations">Whether products and recipes appear at their new places immediately instead of moving there.</param>
    void Refresh(bool skipAnimations)
    {
        if (Entity.IsDestroyed)
            return;
        ItemsList.SetData(GetListed(Host.data).Select(recipe => new PushItemProductionTool(recipe)));
        ShowChosen();

        var snap = Host.SnapState();
        // The first entry of the queue is in the machine, unless it is free.
        var machineRecipe = snap.queue[0] is { recipeData: not null } running ? running : null;
        var nextSlotPrice = snap.canUpgrade ? Host.NextSlotInfo?.cost : null;
        _queue.SetData(snap.queue.Skip(1), machineRecipe, nextSlotPrice, skipAnimations);
        _shelf.Refresh(snap.readyBuffer);
        // Comes last, because the machine moves a finished product to its slot on the shelf.
        Machine.SetData(machineRecipe, Host.IsFullStorage, skipAnimations);
        _hasRefreshed = true;
        _shownProducts = Host.Ready;
        ShowTime();
    }

    void ShowChosen()
    {
        foreach (var view in ItemsList.Elements)
            view.IsChosen = view.Tool?.Data == Chosen;
        _chosenCard.Show(Chosen);
    }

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
}
