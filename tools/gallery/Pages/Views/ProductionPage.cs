namespace Corvane.Gallery;

/// <summary>Shows the parts of the panels that farm buildings open.</summary>
public sealed class ProductionPage : GamePage
{
    static readonly BuildingRecipesData Bakery = GetBuilding("bakery").recipes!;

    /// <summary>The panel of the cowshed. It is invisible, but the views of the animals need it to find their building.</summary>
    readonly AnimalsScreen _pen = new();

    /// <summary>The time at which the product in the speed-up bubble is ready.</summary>
    readonly Timestamp _ready = Timestamp.Now + new Duration(160);

    static ProductionBuildingData Cowshed => GetBuilding("cowshed");

    [Template("Gallery/Views/Production")]
    public static async Task<ProductionPage> Create()
    {
        await SampleGame.StartAsync();
        var page = new ProductionPage();
        var house = new AnimalsEntityBehaviour();
        house.Init(Cowshed);
        await page._pen.Setup(house);
        return page;
    }

    protected override void Fill()
    {
        var recipes = Bakery.elements.OrderBy(recipe => recipe.level).ToArray();
        var crops = GetBuilding("Field").recipes!.elements;
        Add("Recipes: one is selected, others need a higher level", Line([.. recipes.Take(5).Select(CreateRecipe)]));
        Add("The tooltip of a seed that the player drags", Line(CreateTooltip(crops[0]), CreateTooltip(crops[^1])));
        Add("The remaining time, and a button that ends it for diamonds",
            PlaceAtBottom(250, new SpeedupBubble("bread", recipes[0].rewards[0].GetName(), () => (_ready, recipes[0].duration), new SampleSpeedup())));
        Add("Animals: hungry, eating and finished, and a slot for sale", Line(ForEachSlot(CreateAnimal)));
        Add("The same animals in a row, and the price of another slot", Line([.. ForEachSlot(CreateSmallAnimal), CreateBuyButton()]));
        Add("A factory that works, and one that doesn't", Line(CreateMachine(recipes[0]), CreateMachine(null)));
        Add("The queue of a factory: a waiting product, a free slot, and a slot for sale", Line(
            CreateQueueSlot(recipe: new(1, recipes[0])),
            CreateQueueSlot(),
            CreateQueueSlot(offer: new(Price: ItemStack.Cash(6), Buy: () => { }, IsFlat: false))));
        Add("Finished products", Line([.. recipes.Take(3).Select(CreateProduct)]));
        Add("Upgrades: one is selected, one needs a higher level, one is complete", Line(CreateUpgrades()));
        Add("The number of loads that a click adds to the mill", new MultiplierSelector(1, 2, 3));
    }

    protected override void OnDestroy()
    {
        _pen.Entity.DestroyObject();
        _pen.DestroyObject();
    }

    static ProductionBuildingData GetBuilding(string name) => GameData.All<ProductionBuildingData>().First(building => building.name == name);

    static UIComponent CreateRecipe(RecipeData recipe, int index)
    {
        var view = new ProductionItemView();
        view.SetData(new PushItemProductionTool(recipe));
        view.IsChosen = index == 0;
        return view;
    }

    static Panel CreateTooltip(RecipeData recipe)
    {
        var tooltip = new ProductionItemTooltip();
        tooltip.Show(new PushItemProductionTool(recipe));
        return PlaceAtBottom(150, tooltip);
    }

    /// <summary>Creates a container of a fixed size, with a tooltip at its lower edge.</summary>
    static Panel PlaceAtBottom(float height, UIComponent tooltip)
    {
        tooltip.Rect.Anchor = Anchor.Bottom;
        return new() { Rect = { Size = new(640, height) }, Children = [tooltip] };
    }

    /// <summary>Creates a view for each slot of the cowshed. The last slot is for sale.</summary>
    static UIComponent[] ForEachSlot(Func<RecipeHostAnimals, int, UIComponent> create)
    {
        var host = CreateHost();
        return [.. Enumerable.Range(0, host.slotCount + 1).Select(slot => create(host, slot))];
    }

    AnimalUIItemView CreateAnimal(RecipeHostAnimals host, int slot)
    {
        var view = new AnimalUIItemView();
        view.SetData(new(host, slot, _pen));
        return view;
    }

    static AnimalItemView CreateSmallAnimal(RecipeHostAnimals host, int slot)
    {
        var view = new AnimalItemView();
        view.SetData(new(host, slot, (_, _) => { }));
        return view;
    }

    /// <summary>Creates a button that opens the tooltip with the price of another slot.</summary>
    UIComponent CreateBuyButton()
    {
        var host = CreateHost();
        var tooltip = new AnimalBuySlotTooltip(_pen) { useClamp = false };
        var button = new RoundButton(Tone.Leaf, "add", 40);
        button.Clicked = () => tooltip.Show(button.Rect, host, [host.UpgradeCost]);
        button.Object.AddChild(tooltip);
        return button;
    }

    /// <summary>Creates a cowshed whose first animal is hungry, and whose last one has a product to collect.</summary>
    static RecipeHostAnimals CreateHost()
    {
        var host = new RecipeHostAnimals();
        var recipe = Cowshed.recipes!.elements[0];
        host.Create(recipe.owner!.itemId, SceneId.None);
        for (int slot = 1; slot < host.slotCount; slot++)
            host.AddRecipe(recipe.fileId, slot);
        host.slots[^1].start = Timestamp.Now - recipe.duration;
        return host;
    }

    /// <summary>Creates a factory's machine. It stands still if the recipe is null.</summary>
    static FactoryMachine CreateMachine(RecipeData? recipe)
    {
        var machine = new FactoryMachine { Rect = { Size = new(330, 150) } };
        machine.SetData(recipe == null ? null : new(1, recipe), isFullStorage: false, skipAnimations: true);
        machine.ShowTime(.4f, new Duration(200).GetFormatter().Countdown, 3);
        return machine;
    }

    /// <summary>Creates a slot of a factory's queue: with a product if there is a recipe, for sale if there is an offer, and free otherwise.</summary>
    static FactoryQueueItemView CreateQueueSlot(IdRecipeData? recipe = null, FactoryQueueItemView.Offer? offer = null)
    {
        var view = new FactoryQueueItemView();
        view.SetData(new(recipe, MachineRecipe: null, SkipAnimations: true, offer));
        view.StopBlinkIcon();
        return view;
    }

    static UIComponent CreateProduct(RecipeData recipe, int slot)
    {
        var view = new FactoryReadyItemView { Rect = { Size = new(108) } };
        view.SetData(new(recipe, slot, IsHidden: false));
        return view;
    }

    static UIComponent[] CreateUpgrades()
    {
        var upgrades = ((FactoryRecipesData)Bakery).upgrades!.elements;
        return [.. upgrades.Select((upgrade, i) =>
        {
            bool isSelected = i == 0, isLocked = i == 1, isComplete = i == 2;
            int steps = isComplete ? upgrade.MaxSteps : i;
            var view = new UpgradeView();
            view.SetData(new(upgrade, steps * upgrade.step, steps, NeedLevel: isLocked ? 4 : -1));
            view.SetSelected(isSelected);
            return view;
        })];
    }

    /// <summary>Something that one diamond speeds up. Clicks have no effect.</summary>
    sealed class SampleSpeedup : ISpeedable
    {
        public int GetSpeedupCost() => 1;

        public Task<bool> DoSpeedup() => Task.FromResult(true);
    }
}
