using Corvane.Modules;

namespace Corvane;

/// <summary>A task to obtain a number of items of any kind.</summary>
public class FillStorageStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Inventory.Transaction>
{
    public bool Capture(Inventory.Transaction data, QuestStepProgress progress)
    {
        if (data.Stack is not { stackType: StackType.Item, amount: > 0 })
            return false;
        progress.progress += data.Stack.amount;
        return true;
    }
}
