using Corvane.Modules;

namespace Corvane;

/// <summary>A task to use a certain amount of an item or currency. Sold items don't count.</summary>
public class TrackItemSpentStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Inventory.ItemSpentEvent>, ILongTermQuestStep
{
    /// <summary>The item or currency to count. The amount of the stack is ignored.</summary>
    public ItemStack targetItem;

    public bool Capture(Inventory.ItemSpentEvent data, QuestStepProgress progress)
    {
        if (data.itemSold || !data.item.exists || data.item != targetItem)
            return false;
        progress.progress += data.item.amount;
        return true;
    }
}
