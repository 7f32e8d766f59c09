using Corvane.Modules;

namespace Corvane;

/// <summary>A task to obtain a certain amount of an item or currency from any source.</summary>
public class EarnResourcesStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Inventory.Transaction>, IItemReceiveQuestStep, ILongTermQuestStep
{
    /// <summary>The item or currency to count. The amount of the stack is ignored.</summary>
    public ItemStack stack;

    public ItemData[] GetItems(QuestStepProgress progress) => GameData.As<ItemData>(stack.itemId) is { } item ? [item] : [];

    public bool Capture(Inventory.Transaction data, QuestStepProgress progress)
    {
        if (data.Stack != stack || data.Stack.amount < 1)
            return false;
        progress.progress += data.Stack.amount;
        return true;
    }
}
