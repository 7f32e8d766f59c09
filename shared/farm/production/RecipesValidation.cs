/*
 * Reports mistakes in the recipes of one container to the validation result. Run goes through the
 * recipes once, calling CheckRewards and CheckIcon for each, and then compares the lowest recipe
 * level with the building. The building is looked up at construction. If there is none, Run logs a
 * warning and skips the level comparisons, but still checks ids, rewards and icons.
 */
namespace Corvane;

/// <summary>Checks the recipes of one kind of building, and whether they fit the building.</summary>
sealed class RecipesValidation(BuildingRecipesData container, Validation.Context context, Validation.Result result)
{
    readonly ProductionBuildingData? _building = context.GetBuilding(container);

    /// <summary>
    /// Zero without a building or its instance data, otherwise the required level of the first
    /// instance, raised to at least 1.
    /// </summary>
    int BuildingLevel => _building is { perInstanceData: [var first, ..] } ? Math.Max(1, first.requiredLevel) : 0;

    public void Run()
    {
        if (_building is null)
            result.LogWarning("Не производятся ни в одном домике", Validation.Flags.Default);

        var numbers = new HashSet<FileId>();
        foreach (var recipe in container.elements)
        {
            if (!numbers.Add(recipe.fileId))
                Error($"Дублируется id рецепта <b>{recipe.fileId}</b>");
            CheckRewards(recipe);
            CheckIcon(recipe);
            if (_building is not null && recipe.level < BuildingLevel)
                Error($"Рецепт <b>{recipe.fileId}</b> открывается на уровне <b>{recipe.level}</b>, а домик <b>{_building.assetName}</b> на уровне <b>{BuildingLevel}</b>");
        }

        // With a building at level 5 and a lowest recipe level of 7, the building would have
        // nothing to produce for two levels. An empty list gives int.MaxValue, so it is reported
        // here too.
        int firstLevel = container.elements.Select(recipe => recipe.level).DefaultIfEmpty(int.MaxValue).Min();
        if (_building is not null && BuildingLevel < firstLevel)
            Error($"Рецепты открываются на уровне <b>{firstLevel}</b>, а домик <b>{_building.assetName}</b> на уровне <b>{BuildingLevel}</b>");
    }

    void CheckRewards(RecipeData recipe)
    {
        if (recipe.rewards.Length == 0)
            Error($"В рецепте <b>{recipe.fileId}</b> список производимых айтемов пуст.");

        foreach (var reward in recipe.rewards)
        {
            if (reward.item is not { } item)
                continue;
            if (reward.amount == 0)
                Error($"Нулевое количество айтема <b>{item.assetName}</b> в награде");
            // GetRecipe returns one recipe for the item, and that recipe never conflicts with
            // itself. A duplicate is therefore reported while checking the other recipe.
            if (context.GetRecipe(item.itemId) is { } first && !ReferenceEquals(first, recipe) && IsConflicting(recipe, first))
                Error($"Айтем <b>{item.assetName}</b> производится также в рецептах <b>{first.owner!.assetName}</b>");
        }
    }

    /// <summary>Returns whether two recipes for the same item are a mistake. Variants of an A/B test and golden feed may repeat an item.</summary>
    static bool IsConflicting(RecipeData recipe, RecipeData first) =>
        !VariantExtender.IsVariant(recipe.owner) && !VariantExtender.IsVariant(first.owner) && !recipe.IsGoldenFeed && !first.IsGoldenFeed;

    void CheckIcon(RecipeData recipe)
    {
        if (recipe.icon.IsNull())
            Error($"Не задана иконка рецепта <b>{recipe.fileId}</b>");
        else if (recipe.rewards.FirstOrDefault(reward => reward.stackType == StackType.Item).item is { } product && product.icon != recipe.icon)
            Error($"Не совпадают иконки рецепта <b>{recipe.fileId}</b> и производимого айтема <b>{product.assetName}</b>");
    }

    void Error(string message) => result.LogError(message, Validation.Flags.Default);
}
