namespace Corvane.Modules;

// The upgrades of factories, such as a larger shelf: what they change, and how players buy them. FactoryRecipesData lists the upgrades of one kind of factory.
// Players buy each of them in several steps, and RecipesUpgrades stores how many.
public sealed partial class Recipes
{
    /// <summary>All types of upgrades, in the order in which <see cref="CanUpgrade"/> offers them.</summary>
    static readonly RecipesUpgradeType[] OfferedUpgrades =
        [RecipesUpgradeType.Exp, RecipesUpgradeType.Money, RecipesUpgradeType.Duration, RecipesUpgradeType.Slots, RecipesUpgradeType.Storage];

    static readonly RecipesUpgrades NothingBought = new();

    /// <summary>Returns the duration of a recipe, including upgrades and perks. If <paramref name="startTime"/> is null, the recipe starts now.</summary>
    public Duration GetDuration(RecipeData recipe, Timestamp startTime) =>
        Perks.ApplyProductionPerk(recipe, GetBaseDuration(recipe, startTime));

    /// <summary>Like <see cref="GetDuration"/>, but without perks.</summary>
    public Duration GetBaseDuration(RecipeData recipe, Timestamp startTime)
    {
        if (recipe.GetOwner<FactoryRecipesData>() is not { } factory
            || factory.upgrades?.GetUpgrade(RecipesUpgradeType.Duration) is not { } upgrade)
            return recipe.duration;
        // A step counts only if the player bought it before the recipe started.
        int steps = startTime.IsNull ? GetUpgradeSteps(factory, upgrade.fileId) : CountDurationSteps(factory, startTime);
        return Duration.Seconds(upgrade.GetUpgraded(recipe.duration.value, steps));
    }

    public Timestamp GetFinishTime(RecipeData recipe, Timestamp startTime) => startTime + GetDuration(recipe, startTime);

    /// <summary>Applies an upgrade to a value, such as the size of the shelf, with all steps that the player has bought for this kind of factory.</summary>
    public int GetUpgraded(FactoryRecipesData recipes, int value, RecipesUpgradeType type) =>
        recipes.upgrades?.GetUpgrade(type) is { } upgrade
            ? upgrade.GetUpgraded(value, GetUpgradeSteps(recipes, upgrade.fileId))
            : value;

    public int GetUpgraded(RecipeData recipe, int value, RecipesUpgradeType type) =>
        recipe.GetOwner<FactoryRecipesData>() is { } factory ? GetUpgraded(factory, value, type) : value;

    public int GetUpgraded(ItemData item, int value, RecipesUpgradeType type) =>
        ItemsMap.Instance.GetRecipe(item.itemId) is { } recipe ? GetUpgraded(recipe, value, type) : value;

    public int GetUpgradeSteps(FactoryRecipesData recipes, FileId upgradeId) => upgrades[recipes]?.stepsByUpgrade[upgradeId] ?? 0;

    /// <summary>Returns the experience that one unit of the item adds to the reward of an order, including upgrades.</summary>
    public int GetExpCount(ItemData item) => GetUpgraded(item, item.expCount, RecipesUpgradeType.Exp);

    /// <summary>Returns the coins that one unit of the item adds to the reward of an order, including upgrades.</summary>
    public int GetMoneyCount(ItemData item) => GetUpgraded(item, item.moneyCount, RecipesUpgradeType.Money);

    /// <summary>Returns whether the factory has an upgrade that the player may buy, even if the player can't pay for it.</summary>
    /// <param name="recipes">The recipes of the factory.</param>
    /// <param name="upgrade">The first available upgrade, or null if there is none.</param>
    /// <param name="cost">The price of the next step, whichever upgrade the player chooses. Never null if the method returns true.</param>
    public bool CanUpgrade(FactoryRecipesData recipes, out RecipesUpgradeData? upgrade, out ItemStack[]? cost)
    {
        upgrade = null;
        cost = null;
        if (recipes.upgrades == null || Inventory.InstanceReadonly.level < recipes.upgrades.level)
            return false;
        var bought = upgrades[recipes] ?? NothingBought;
        if (bought.level >= recipes.levels.Length)
            return false;

        cost = recipes.levels[bought.level].cost;
        // Signs in the town call this whenever the wallet changes, so this loop avoids allocating a delegate.
        foreach (var type in OfferedUpgrades)
            if (recipes.upgrades.GetUpgrade(type) is { } offer && bought.CanUpgrade(offer))
            {
                upgrade = offer;
                return true;
            }
        return false;
    }

    /// <summary>Returns how many steps of <see cref="RecipesUpgradeType.Duration"/> the player had bought at a certain time.</summary>
    int CountDurationSteps(FactoryRecipesData recipes, Timestamp time)
    {
        if (upgrades[recipes] is not { } bought)
            return 0;
        int steps = 0;
        while (steps < bought.durationUpgradeTime.Count && bought.durationUpgradeTime[steps] <= time)
            steps++;
        return steps;
    }

    /// <summary>Buys one step of an upgrade, which also raises the factory's upgrade level by one.</summary>
    public sealed class UpgradeRecipes : Request
    {
        public ItemId recipesId;
        public FileId upgradeId;

        protected override void Process(Recipes module)
        {
            var recipes = GameData.As<FactoryRecipesData>(recipesId);
            var offered = recipes?.upgrades;
            if (recipes == null || offered == null)
                Fail($"Can't upgrade {(int)recipesId}");
            var requirement = offered.GetRequirement();
            if (!requirement.Satisfied())
                Fail($"Can't upgrade: {requirement} required");

            var bought = module.upgrades[recipes, readOnly: false] ?? new();
            if (bought.level >= recipes.levels.Length)
                Fail($"Max level for {(int)recipesId}");
            var upgrade = offered[upgradeId];
            if (upgrade == null || !bought.CanUpgrade(upgrade))
                Fail($"Max upgrade of {upgrade?.type} for level {bought.level}");

            Inventory.Instance.Spend(recipes.levels[bought.level].cost,
                new TransactionInfo(TransactionSource.RecipeProductionUpgrade, recipesId, upgradeId));
            // Adds the entry if this is the first upgrade for this kind of factory.
            module.upgrades[recipes] = bought;
            bought.Upgrade(recipes, upgrade);
            DispatchServerEvent(new UpgradeRecipesEvent());
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeFactory, ItemId.None, 1);
        }
    }
}
