using Corvane.Events;
using Corvane.Farm;
using Corvane.Spending;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a pen: its feeds, its animals and their products.</summary>
/// <remarks>This part shows the panel. The others feed the animals, collect their products, and let the player pay to end the waiting.</remarks>
public sealed partial class AnimalsScreen : FarmProductionScreen<AnimalsEntityBehaviour>
{
    /// <summary>The sizes of a feed's tile and an animal's card, and the gap between two of them, in UI units.</summary>
    const float TileWidth = 132, CardWidth = AnimalUIItemView.Width, Height = AnimalUIItemView.Height, Gap = 14;

    /// <summary>The distances from the panel's edges to the tiles of the feeds and the cards of the animals, and between the two, in UI units.</summary>
    const float Margin = 26, TopMargin = 34, Between = 70;

    /// <summary>The margin around the list of feeds, in UI units. It leaves space for the shadows of the tiles, which the list would otherwise clip.</summary>
    const float Shadow = 16;

    /// <summary>The list of feeds. It never scrolls, but it recognises when the player drags a feed.</summary>
    readonly HorizontalScrollRectEx _feeds = new() { Horizontal = false };

    readonly SimpleList _animals = new() { prefab = () => new AnimalUIItemView(), With = [new Row { Gap = Gap }] };
    readonly MessageTooltip _refusal = new();

    /// <summary>Whether golden feed has been listed since the panel opened. It then stays, because the other tiles would move under the pointer.</summary>
    bool _listsGoldenFeed;

    /// <summary>Refreshes the panel when the next product is finished.</summary>
    Timer? _timer;

    public AnimalsScreen() : base(new(TileWidth, Height), new Row { Gap = Gap, Padding = new(Shadow, Shadow) })
    {
        _animals.OnClickItem = OnClickItem;
        _feeds.Content = ItemsList.container.Rect;
        ListenTo(_feeds);
        panel.Content.Add(
            _feeds.In(Anchor.TopLeft, new(Margin - Shadow, TopMargin - Shadow, 0, 0)),
            _animals.In(Anchor.TopRight, new(0, TopMargin, Margin, 0)));
        BuyTooltip = new(this);
        this.Add(_refusal, BuyTooltip);
        // Some events sell golden feed.
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => OnRefresh()));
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

    /// <summary>Returns the card of the animal that the player can buy, or null.</summary>
    public AnimalUIItemView? GetSlotToBuy() => Animals.FirstOrDefault(view => !view.IsBought);

    AnimalUIItemView? GetView(int slot) => _animals.GetElement<AnimalUIItemView>(slot);

    public override async Task Setup(AnimalsEntityBehaviour pen)
    {
        await base.Setup(pen);
        _listsGoldenFeed = false;
        WorldController.Instance?.KeepInSight(pen, lowest: .45f);
    }

    protected internal override Task OnActivate(bool push)
    {
        CollectTool.OnActivate();
        Entity.SetOutline(true);
        if (push)
            BuyCowsTutorial.Start(this).Forget();
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        CollectTool.OnDeactivate();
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

    protected override void OnRefresh()
    {
        if (Entity.IsDestroyed || Entity.Recipes == null)
            return;
        ShowFeeds();
        ShowAnimals();
        FitPanel();
        Timer.SetTimeout(ref _timer, OnRefresh, Host.FinishTime.IsActive ? Host.FinishTime : null);
    }

    void ShowFeeds()
    {
        _listsGoldenFeed = _listsGoldenFeed || Host.data.elements.Any(recipe => recipe.IsGoldenFeed && IsAvailable(recipe));
        var listed = Host.data.elements.Where(recipe => !recipe.IsGoldenFeed || _listsGoldenFeed);
        ItemsList.SetData(listed.Select(recipe => new AnimalProductionTool(recipe) { RefreshSlotAction = slot => GetView(slot)!.SetRecipeState(recipe) }));
        UpdateTip();
    }

    /// <summary>Returns whether the player has a feed or can buy it.</summary>
    static bool IsAvailable(RecipeData recipe) =>
        Inventory.InstanceReadonly.Enough(recipe.cost) || SourceSearch.GetOffers(recipe.cost[0]).Any();

    /// <summary>Shows a card for each of the player's animals, and one for the next animal if the player can buy it.</summary>
    void ShowAnimals()
    {
        int forSale = Host.data.SlotRequirements.Satisfied() ? 1 : 0;
        int count = Math.Min(Host.slotCount + forSale, Host.MaxSlotCount);
        _animals.SetData(Enumerable.Range(0, count).Select(slot => new AnimalUIItemView.Data(Host, slot, this)));
    }

    /// <summary>Adapts the sizes of the lists and the panel to the numbers of feeds and animals.</summary>
    /// <remarks>Calculates the sizes instead of measuring them, because the panel is scaled before its layout has run.</remarks>
    void FitPanel()
    {
        float feeds = ItemsList.itemsCount * (TileWidth + Gap) - Gap;
        float animals = _animals.itemsCount * (CardWidth + Gap) - Gap;
        _feeds.Sized(feeds + 2 * Shadow, Height + 2 * Shadow);
        _animals.Sized(animals, Height);
        panel.Sized(
            feeds + Between + animals + 2 * (Margin + WoodPanelShape.Frame),
            TopMargin + Height + Margin + 2 * WoodPanelShape.Frame + WoodPanelShape.Lip);
        Arrange();
    }

    /// <summary>Handles a click on a card: offers an animal for sale, collects a finished product, or offers to finish one that isn't ready yet.</summary>
    void OnClickItem(int slot)
    {
        if (Locked || GetView(slot) is not { } animal)
            return;
        if (!animal.IsBought)
            BuyTooltip.Show(animal.Rect, Host, [Host.UpgradeCost]);
        else if (animal.IsFinished)
            Collect(animal).Forget();
        else if (animal.IsEating)
            ShowSpeedup(animal);
    }
}
