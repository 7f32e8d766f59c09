using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a pen: its feeds, its animals and their products.</summary>
/// <remarks>This part shows the animals' cards and collects products. The other parts feed the animals, and let the player pay to end the waiting.</remarks>
public sealed partial class AnimalsScreen : FarmProductionScreen<AnimalsEntityBehaviour>
{
    const float TileWidth = 132, CardWidth = AnimalUIItemView.Width, TileHeight = AnimalUIItemView.Height, Gap = 14;

    /// <summary>The distances from the panel's edges to the tiles of the feeds and the cards of the animals, and between the two, in UI units.</summary>
    const float Margin = 26, TopMargin = 34, Between = 70;

    /// <summary>The margin around the list of feeds, in UI units. It leaves space for the shadows of the tiles, which the list would otherwise clip.</summary>
    const float Shadow = 16;

    /// <summary>The list of feeds. It never scrolls, but it recognises when the player drags a feed.</summary>
    readonly HorizontalScrollRectEx _feeds = new() { Horizontal = false };

    readonly SimpleList _animals = new() { prefab = () => new AnimalUIItemView(), With = [new Row { Gap = Gap }] };
    readonly AnimalCollectItemProductionTool _collectTool;
    readonly MessageTooltip _message = new();
    readonly Canvas _canvas;

    /// <summary>Whether golden feed has been listed since the panel opened. It then stays, because the other tiles would move under the pointer.</summary>
    bool _listsGoldenFeed;

    /// <summary>Refreshes the panel when the next product is finished.</summary>
    Timer? _timer;

    public AnimalsScreen() : base(new(TileWidth, TileHeight), new Row { Gap = Gap, Padding = new(Shadow, Shadow) })
    {
        _collectTool = new(slot => ShowChange(slot, recipe: null));
        _animals.OnClickItem = index => OnClickItem(index).Forget();
        _feeds.Content = ItemsList.container.Rect;
        ListenTo(_feeds);
        panel.Content.Add(
            _feeds.In(Anchor.TopLeft, new(Margin - Shadow, TopMargin - Shadow, 0, 0)),
            _animals.In(Anchor.TopRight, new(0, TopMargin, Margin, 0)));
        BuyTooltip = new(this);
        this.Add(_message, BuyTooltip);
        _canvas = Object.Get<Canvas>()!;
    }

    /// <summary>The cards of the player's animals, and of the next one that the player can buy.</summary>
    public IEnumerable<AnimalUIItemView> Animals => _animals.Elements<AnimalUIItemView>();

    /// <summary>The tooltip that offers another animal. It opens when the player clicks the animal's card.</summary>
    public AnimalBuySlotTooltip BuyTooltip { get; }

    /// <summary>The tooltip above an eating animal, or null. It opens when the player clicks the animal's card.</summary>
    public AnimalSpeedupTooltip? SpeedupTooltip { get => field.Alive(); private set; }

    public override bool Releasable => false;

    public override ScreenType screenType => ScreenType.Animals;

    RecipeHostAnimals Host => Entity.Recipes!;

    /// <summary>The number of cards: one for each of the player's animals, and one for the next animal if the player can buy it.</summary>
    int ShownSlots => Math.Min(Host.slotCount + (Host.data.SlotRequirements.Satisfied() ? 1 : 0), Host.MaxSlotCount);

    /// <summary>Returns the card of the animal that the player can buy, or null.</summary>
    public AnimalUIItemView? GetSlotToBuy() => Animals.FirstOrDefault(view => !view.IsBought);

    AnimalUIItemView? GetView(int slot) => _animals.GetElement<AnimalUIItemView>(slot);

    public override async Task Setup(AnimalsEntityBehaviour house)
    {
        await base.Setup(house);
        _listsGoldenFeed = false;
        WorldController.Instance?.KeepInSight(house, .45f);
    }

    protected internal override Task OnActivate(bool push)
    {
        _collectTool.OnActivate();
        Entity.SetOutline(true);
        if (push)
            BuyCowsTutorial.Start(this).Forget();
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        _collectTool.OnDeactivate();
        Entity.SetOutline(false);
        var done = base.OnDeactivate(pop);
        // Stops the timer only now, because the base method can refresh the panel, which starts the timer again.
        _timer?.Stop();
        return done;
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        FeedMillTutorial.StartAfterPen().Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
        OwnWhileEnabled(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => OnRefresh()));
    }

    void Tick()
    {
        foreach (var animal in Animals)
            animal.Tick();
    }

    protected override void OnRefresh()
    {
        if (Entity.IsDestroyed || Entity.Recipes == null)
            return;
        _listsGoldenFeed = _listsGoldenFeed || Host.data.elements.Any(recipe => recipe.IsGoldenFeed && IsAvailable(recipe));
        var listed = Host.data.elements.Where(recipe => !recipe.IsGoldenFeed || _listsGoldenFeed);
        ItemsList.SetData(listed.Select(recipe => new AnimalProductionTool(recipe) { RefreshSlotAction = slot => ShowChange(slot, recipe) }));
        PlaceTip();
        _animals.SetData(Enumerable.Range(0, ShownSlots).Select(slot => new AnimalUIItemView.Data(Host, slot, this)));
        FitPanel();
        Timer.SetTimeout(ref _timer, OnRefresh, Host.FinishTime.IsActive ? Host.FinishTime : null);
    }

    /// <summary>Returns whether the player has a feed or can buy it.</summary>
    static bool IsAvailable(RecipeData recipe) =>
        Inventory.InstanceReadonly.Enough(recipe.cost) || SourceSearch.GetOffers(recipe.cost[0]).Any();

    /// <summary>Adapts the size of the panel to the numbers of feeds and animals.</summary>
    void FitPanel()
    {
        float feeds = ItemsList.itemsCount * (TileWidth + Gap) - Gap;
        float animals = ShownSlots * (CardWidth + Gap) - Gap;
        _feeds.Sized(feeds + 2 * Shadow, TileHeight + 2 * Shadow);
        _animals.Sized(animals, TileHeight);
        panel.Sized(
            feeds + Between + animals + 2 * (Margin + WoodPanelShape.Frame),
            TopMargin + TileHeight + Margin + 2 * WoodPanelShape.Frame + WoodPanelShape.Lip);
        Arrange();
    }

    /// <summary>Shows the new state of an animal on its card, before the request is sent. If the animal had a product, the product flies to the barn.</summary>
    /// <param name="recipe">The new recipe, or null if the animal is hungry.</param>
    void ShowChange(int slot, RecipeData? recipe)
    {
        var view = GetView(slot)!;
        view.SetRecipeState(recipe);
        DropSystem.Drop(Recipes.InstanceReadonly.GetSlotAwards(Entity.SceneId, slot), view.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
    }

    /// <summary>Handles a click on a card: offers an animal for sale, collects a finished product, or offers to finish one that isn't ready yet.</summary>
    async Task OnClickItem(int index)
    {
        if (Locked || GetView(index) is not { } animal)
            return;
        if (!animal.IsBought)
            BuyTooltip.Show(animal.Rect, Host, [Host.UpgradeCost]);
        else if (animal.IsFinished)
        {
            using var busy = Lock();
            bool isCollected = await _collectTool.Apply(Entity, animal.SlotId);
            if (isCollected)
                await _collectTool.FlushRequest();
        }
        else if (!animal.IsEmpty)
            ShowSpeedup(animal);
    }

    protected override void CollectReadyItem(Vector2 point) => CollectBetween(lastGatherDragPoint, point).Forget();

    protected override void OnEndGather() => _collectTool.FlushRequest().Forget();

    /// <summary>Collects the products of all animals between two points of the screen, until the barn is full.</summary>
    async Task CollectBetween(Vector2 from, Vector2 to)
    {
        // Must be called before the screen is locked, because the parts of a locked screen aren't found.
        var met = GUIUtils.GetElementsInSegment<AnimalUIItemView>(from, to, CardWidth / 2 * _canvas.ScaleFactor, _canvas).ToArray();
        using var busy = Lock();
        foreach (var animal in met)
        {
            if (!animal.IsFinished || _collectTool.ExistInBatching(Entity, animal.SlotId))
                continue;
            bool isCollected = await _collectTool.Apply(Entity, animal.SlotId);
            if (!isCollected)
                break;
        }
    }
}
