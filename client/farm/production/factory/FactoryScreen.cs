using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The panel of a factory: its recipes, the ingredients of the chosen one, and the production line with its machine.</summary>
/// <remarks>This part lays out and refreshes the panel. The part Starting adds recipes to the queue, and Time follows the one in the machine.</remarks>
public sealed partial class FactoryScreen : FarmProductionScreen<FactoryEntityBehaviour>
{
    static readonly Lkey Make = "Make";
    static readonly Lkey OneMoreGood = "Room for one more in the queue";
    static readonly Vector2 TileSize = new(132, 150);
    const int Columns = 4, TileGap = 12, SidePadding = 16;

    readonly HorizontalScrollRectEx _recipes = new() { Horizontal = false };
    readonly FactoryRecipeCard _chosenCard;
    readonly FactoryLine _line;
    readonly BlockButton _upgrades = new(Tone.Honey, radius: 22) { Glyph = "up", FontSize = 32 };

    /// <summary>Whether the next refresh isn't animated, because the panel was opened for this factory or the window was restored.</summary>
    bool _skipAnimations;

    public FactoryScreen() : base(TileSize, new Grid { CellSize = TileSize, Gap = new(TileGap), Columns = Columns, Padding = new(SidePadding, 30) })
    {
        BuyTooltip = new(this, OneMoreGood) { Bought = () => SoundConfig.C.factoryBuyBox.PlayOnceInUI() };
        _chosenCard = new(MakeButton);
        _line = new(this, refresh: OnRefresh);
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
    public FactoryMachine Machine => _line.Machine;
    public IEnumerable<FactoryQueueItemView> Queue => _line.Queue.Slots;
    public IEnumerable<FactoryReadyItemView> Shelf => _line.Shelf.Slots;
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
        _skipAnimations = true;
        _line.Shelf.Flights.Object.DestroyChildren();
        UpdateLevel();
        // Keeps the factory so high that the panel doesn't cover its lower part.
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
        // Products that the player has just taken from the shelf would otherwise only be collected a moment later.
        _line.Shelf.Send().Forget();
        return done;
    }

    protected override void OnRefresh()
    {
        if (Entity.IsDestroyed)
            return;
        ItemsList.SetData(GetListed(Host.data).Select(recipe => new PushItemProductionTool(recipe)));
        ShowChosen();
        _line.Show(Host, _skipAnimations);
        _skipAnimations = false;
        ShowTime();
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

    protected override void CollectReadyItem(Vector2 point) => _line.Shelf.TakePassed(GetPassed<FactoryReadyItemView>(point, _line.Shelf.SlotWidth));
    protected override void OnEndGather() => _line.Shelf.Send().Forget();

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

    void PlaceParts()
    {
        _recipes.Content = ItemsList.container.Rect;
        panel.Rect.Size = new(1700, 408);
        panel.Rect.Position = new(0, 20);
        panel.Add(_upgrades.Sized(130, 66).On(Anchor.TopRight, 149, -4));
        panel.Content.Add(
            _recipes.Sized(Columns * (TileSize.X + TileGap) - TileGap + 2 * SidePadding, 360).In(Anchor.TopLeft, new(10, 4, 0, 0)),
            new Row { Gap = 28, Children = [_chosenCard.Sized(424, 316), _line] }.In(Anchor.TopRight, new(0, 32, 26, 0)));
        Object.AddChild(BuyTooltip);
    }
}
