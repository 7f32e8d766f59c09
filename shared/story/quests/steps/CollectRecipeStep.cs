namespace Corvane;

/// <summary>A task to collect products from one kind of production, such as fields.</summary>
public class CollectRecipeStep : SimpleQuestStep, IQuestStepCaptureEvent<CollectRecipesEvent>, IItemReceiveQuestStep, ISeasonPassDailyQuestStep
{
    public ItemSource itemSource;

    /// <summary>The products that count, unless the quest has replaced them: see <see cref="GetItems"/>. If empty, all products count.</summary>
    public ItemData[] anyItem = [];

    public ItemData[] GetItems(QuestStepProgress progress) =>
        anyItem.Length > 0 && GetData<QuestProgress.ItemQuestStepData>(progress)?.anyItem is { } goods ? goods : anyItem;

    public override float GetTargetValue(QuestStepProgress progress) => GetData<QuestProgress.ItemQuestStepData>(progress)?.value ?? value;

    public bool Capture(CollectRecipesEvent data, QuestStepProgress progress)
    {
        var wanted = GetItems(progress);
        bool counted = false;
        foreach (var recipe in data.recipes)
        {
            if (recipe.ItemSource != itemSource)
                continue;
            int amount = 0;
            foreach (var reward in recipe.rewards)
                if (wanted.Length == 0 || IsWanted(wanted, reward))
                    amount += reward.amount;
            if (amount == 0 && wanted.Length > 0)
                continue;
            progress.progress += amount;
            counted = true;
        }
        return counted;
    }

    static bool IsWanted(ItemData[] wanted, ItemStack reward)
    {
        // The list can contain null, if a profile refers to an item that no longer exists.
        foreach (var item in wanted)
            if (item is { itemId: var id } && id == reward.itemId)
                return true;
        return false;
    }
}
