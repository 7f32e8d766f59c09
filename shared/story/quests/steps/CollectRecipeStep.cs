namespace Corvane;

/// <summary>A task to collect products from one kind of production, such as fields.</summary>
public class CollectRecipeStep : SimpleQuestStep, IQuestStepCaptureEvent<CollectRecipesEvent>, IItemReceiveQuestStep, ISeasonPassDailyQuestStep
{
    /// <summary>The kind of production whose products count.</summary>
    public ItemSource itemSource;

    /// <summary>The products that count, or none if all do. A running quest can replace them: see <see cref="GetItems"/>.</summary>
    public ItemData[] anyItem = [];

    /// <summary>Returns the products that count in a running quest: those chosen at its start or, by default, the configured ones. Empty if all do.</summary>
    /// <remarks>
    /// An item that no longer exists is null in a profile's list. Don't filter it out: the list could become empty, and then all products would count.
    /// </remarks>
    public ItemData[] GetItems(QuestStepProgress progress)
    {
        // A task for all products stays one, whatever the quest has chosen.
        if (anyItem.Length == 0)
            return anyItem;
        return GetData<QuestProgress.ItemQuestStepData>(progress)?.anyItem ?? anyItem;
    }

    public override float GetTargetValue(QuestStepProgress progress) => GetData<QuestProgress.ItemQuestStepData>(progress)?.value ?? value;

    public bool Capture(CollectRecipesEvent data, QuestStepProgress progress)
    {
        var items = GetItems(progress);
        bool hasCounted = false;
        foreach (var recipe in data.recipes)
        {
            if (recipe.ItemSource != itemSource)
                continue;
            int amount = CountProducts(recipe, items);
            progress.progress += amount;
            // If all products count, so does a recipe without any.
            hasCounted |= items.Length == 0 || amount != 0;
        }
        return hasCounted;
    }

    /// <summary>Returns how many of the given items a recipe produces. If the list of items is empty, counts all products of the recipe.</summary>
    static int CountProducts(RecipeData recipe, ItemData[] items) => recipe.rewards
        .Where(product => items.Length == 0 || items.Any(item => item?.itemId == product.itemId))
        .Sum(product => product.amount);
}
