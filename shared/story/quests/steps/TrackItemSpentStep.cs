using Corvane.Modules;

namespace Corvane;

/// <summary>Use so much of something. Selling it isn't using it.</summary>
public class TrackItemSpentStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Inventory.ItemSpentEvent>, ILongTermQuestStep
{
    /// <summary>What is counted; its amount means nothing.</summary>
    public ItemStack targetItem;

    public bool Capture(Inventory.ItemSpentEvent data, QuestStepProgress progress)
    {
        if (data.itemSold || !data.item.exists || data.item != targetItem)
            return false;
        progress.progress += data.item.amount;
        return true;
    }
}
