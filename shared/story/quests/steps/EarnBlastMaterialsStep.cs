/*
 * Advances the quest step by the summed amounts of recycle materials in a reward, not by the
 * number of rewards.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>A task to win building materials in the sorting yard.</summary>
public class EarnBlastMaterialsStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Blast.EarnBlastReward>, ILongTermQuestStep
{
    public bool Capture(Blast.EarnBlastReward data, QuestStepProgress progress)
    {
        int amount = 0;
        // Material stacks of 3 and 2 add 5; other stack types, other categories and a null lookup
        // add nothing.
        foreach (var stack in data.rewards)
            if (stack.stackType == StackType.Item && GameData.As<ItemData>(stack.itemId) is { category: ItemData.Category.RecycleMaterials })
                amount += stack.amount;
        progress.progress += amount;
        // False tells the caller that this reward left the progress unchanged.
        return amount > 0;
    }
}
