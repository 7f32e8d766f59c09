using Corvane.Modules;

namespace Corvane;

/// <summary>Get so much of something, from wherever it comes.</summary>
public class EarnResourcesStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Inventory.Transaction>, IItemReceiveQuestStep, ILongTermQuestStep
{
    /// <summary>What is counted; its amount means nothing.</summary>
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
