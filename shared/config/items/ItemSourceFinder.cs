namespace Corvane;

/// <summary>Finds in the configuration what gives an item. Used to create the item map.</summary>
static class ItemSourceFinder
{
    public static OrderedDictionary<ItemId, RecipeData> FindRecipes(IEnumerable<RecipeData> recipes) =>
        Find("recipe", recipes, recipe => recipe.rewards.Where(IsItem));

    public static OrderedDictionary<ItemId, ManufactureData> FindManufactures() =>
        Find("manufacture", GameData.All<ManufactureData>(), mill => mill.manufacture.reward.Where(IsItem));

    /// <summary>Returns the island from which planes bring an item, by the item. Special items, such as compasses, are included.</summary>
    public static OrderedDictionary<ItemId, HydroplaneIslandData> FindIslands() =>
        Find("island", HydroplaneData.Instance.Islands, island => island.award.Select(award => award.award).Where(stack => stack.IsAnyItem));

    /// <summary>Returns the items that players can get for winning a round in the sorting yard.</summary>
    public static HashSet<ItemId> FindBlastItems() =>
        [.. BlastData.Instance.GetAllRewardChests().SelectMany(chest => chest.PossibleReward).Where(stack => stack.IsAnyItem).Select(stack => stack.itemId)];

    /// <summary>Returns the items that ships bring.</summary>
    public static HashSet<ItemId> FindCargoportItems() =>
        [.. CargoportConfig.Instance.awardPools.SelectMany(pool => OpenChests(pool.awards, [])).Select(stack => stack.itemId)];

    public static bool IsItem(ItemStack stack) => stack.stackType == StackType.Item;

    /// <summary>Returns the source of each item, in the order of the configuration. If an item has several sources, the first one counts.</summary>
    /// <param name="kind">The kind of source, for warnings.</param>
    /// <param name="sources">All sources of this kind.</param>
    /// <param name="getItems">Returns what a source gives.</param>
    static OrderedDictionary<ItemId, T> Find<T>(string kind, IEnumerable<T> sources, Func<T, IEnumerable<ItemStack>> getItems) where T : class
    {
        var found = new OrderedDictionary<ItemId, T>();
        foreach (var source in sources)
            foreach (var item in getItems(source).Select(stack => stack.itemId))
                if (!found.TryGetValue(item, out var first))
                    found.Add(item, source);
                else if (first != source)
                    Logger.Current.LogWarning($"Item {item.ToKeyString()} already in {kind} {first} ({source})");
        return found;
    }

    /// <summary>Replaces chests with everything that they can contain.</summary>
    /// <param name="stacks">The stacks, which can contain chests.</param>
    /// <param name="opened">The chests that are already replaced. Each is replaced only once, in case it contains itself.</param>
    static IEnumerable<ItemStack> OpenChests(IEnumerable<ItemStack> stacks, HashSet<ItemId> opened)
    {
        foreach (var stack in stacks)
            if (stack.stackType != StackType.DropTable)
                yield return stack;
            else if (opened.Add(stack.itemId))
                foreach (var content in OpenChests(stack.dropTable.PossibleReward, opened))
                    yield return content;
    }
}
