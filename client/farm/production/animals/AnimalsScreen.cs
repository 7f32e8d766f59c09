using Corvane.Events;
using Corvane.Farm;
using Corvane.Spending;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a pen: at the left a tile for each feed, at the right a card for each animal.</summary>
/// <remarks>This part lays out and refreshes the panel. The parts Feeding, Collecting and Speedup handle what the player does with the animals.</remarks>
public sealed partial class AnimalsScreen : FarmProductionScreen<AnimalsEntityBehaviour>
{
    /// <summary>The view that contains the tiles. It never scrolls, but it recognises when the player drags a feed.</summary>
    readonly HorizontalScrollRectEx _feeds = new() { Horizontal = false };

    readonly SimpleList _animals = new() { prefab = () => new AnimalUIItemView(), With = [CreateRow()] };
    readonly MessageTooltip _refusal = new();

    /// <summary>The feeds and the animals, side by side. The panel is as large as this row and the frame around it.</summary>
    readonly Row _content = new() { Gap = 38, Padding = new(10, 18, 10, 10) };

    /// <summary>Whether golden feed has been listed since the panel opened. It then stays, because the other tiles would move under the pointer.</summary>
    bool _listsGoldenFeed;

    /// <summary>Refreshes the panel when the next product is finished.</summary>
    Timer? _timer;

    public AnimalsScreen() : base(tileSize: new(132, AnimalUIItemView.Height), layout: CreateRow())
    {
        // The base class provides the list of tiles, and lets the player use the feeds that are dragged out of this view.
        _feeds.Content = ItemsList.container.Rect;
        ListenTo(_feeds);
        _animals.OnClickItem = OnClickItem;
        _content.Add(_feeds, _animals);
        panel.Content.Add(_content.In(Anchor.TopLeft));
        BuyTooltip = new(this);
        this.Add(_refusal, BuyTooltip);
        // Golden feed is also listed while an event sells it.
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => OnRefresh()));
    }

    /// <summary>The cards of the player's animals, and of the next one that the player can buy.</summary>
    public IEnumerable<AnimalUIItemView> Animals => _animals.Elements<AnimalUIItemView>();

    public AnimalBuySlotTooltip BuyTooltip { get; }

    public override bool Releasable => false;
    public override ScreenType screenType => ScreenType.Animals;

    /// <summary>The production of the pen in the profile, with a slot for each animal.</summary>
    RecipeHostAnimals Host => Entity.Recipes!;

    public AnimalUIItemView? GetSlotToBuy() => Animals.FirstOrDefault(card => !card.IsBought);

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
        panel.FitTo(_content);
        ShrinkToWindow();
        Timer.SetTimeout(ref _timer, OnRefresh, Host.FinishTime.IsActive ? Host.FinishTime : null);
    }

    /// <summary>Shows a tile for each feed. Golden feed is listed as soon as the player has some or can buy it.</summary>
    void ShowFeeds()
    {
        var recipes = Host.data.elements;
        _listsGoldenFeed = _listsGoldenFeed || recipes.Any(recipe => recipe.IsGoldenFeed && IsAvailable(recipe));
        var listed = recipes.Where(recipe => _listsGoldenFeed || !recipe.IsGoldenFeed);
        ItemsList.SetData(listed.Select(CreateTool));
        UpdateTip();
    }

    static bool IsAvailable(RecipeData recipe) => Inventory.InstanceReadonly.Enough(recipe.cost) || SourceSearch.GetOffers(recipe.cost[0]).Any();

    /// <summary>Creates the tool that gives a feed to animals. Their cards immediately show them eating, before the request is sent.</summary>
    AnimalProductionTool CreateTool(RecipeData recipe) => new(recipe) { RefreshSlotAction = slot => GetView(slot)!.SetRecipeState(recipe) };

    /// <summary>Shows a card for each of the player's animals, and one for the next animal if the player can buy it.</summary>
    void ShowAnimals()
    {
        int forSale = Host.data.SlotRequirements.Satisfied() ? 1 : 0;
        int count = Math.Min(Host.slotCount + forSale, Host.MaxSlotCount);
        _animals.SetData(Enumerable.Range(0, count).Select(slot => new AnimalUIItemView.Data(Host, slot, this)));
    }

    /// <summary>Creates the layout of the tiles or the cards. Without the padding, the shadows of the tiles would be clipped.</summary>
    static Row CreateRow() => new() { Gap = 14, Padding = 16 };

    AnimalUIItemView? GetView(int slot) => _animals.GetElement<AnimalUIItemView>(slot);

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
