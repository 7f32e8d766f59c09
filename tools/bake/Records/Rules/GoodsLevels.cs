namespace Corvane.Bake.Records.Rules;

/// <summary>The player level from which each good can be obtained repeatedly, not just once. Purchases don't count.</summary>
sealed class GoodsLevels
{
    /// <summary>The level for goods that players can't obtain repeatedly. It is higher than any player's level.</summary>
    public const int Never = 99;

    readonly Dictionary<ItemId, int> _levels = [];

    public GoodsLevels(Design design)
    {
        foreach (var recipe in design.All<BuildingRecipesData>().SelectMany(recipes => recipes.elements))
            Add(recipe.rewards, recipe.level);
        foreach (var mill in design.All<ManufactureData>())
            Add(mill.manufacture.reward, mill.perInstanceData[0].requiredLevel);
        foreach (var island in design.All<HydroplaneIslandData>())
            Add(island.award.Select(award => award.award), island.requiredLevel);
        foreach (var grass in design.All<GrassEntityData>())
            Add(grass.reward, 1);

        var port = design.One<CargoportConfig>();
        int portLevel = TownGrowth.OpeningLevel(design, port.requireBuilding.item!);
        foreach (var award in port.awardPools.SelectMany(pool => pool.awards))
            Add(design.Find(award) is FixedChest chest ? chest.rewards : [award], portLevel);
    }

    public int this[ItemId good] => _levels.GetValueOrDefault(good, Never);

    /// <summary>Whether players of a level can obtain all goods in the stacks. Stacks that aren't stored in the barn, such as coins, don't count.</summary>
    public bool AreObtainable(IEnumerable<ItemStack> stacks, int level) =>
        stacks.All(stack => stack.stackType != StackType.Item || this[stack.itemId] <= level);

    void Add(IEnumerable<ItemStack> stacks, int level)
    {
        foreach (var stack in stacks)
            _levels[stack.itemId] = Math.Min(this[stack.itemId], level);
    }
}
