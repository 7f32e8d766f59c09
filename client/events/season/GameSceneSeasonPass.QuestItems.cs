namespace Corvane.Events;

// Chooses the pictures of the season's tasks.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Returns the item whose icon illustrates a task of the season, or null for other tasks, such as completing orders.</summary>
    /// <param name="quest">A quest of the season. Such quests have only one element, and ask for at most one item.</param>
    /// <param name="progress">The player's progress. Without it, the item of a task about a harvest or product isn't known.</param>
    public static ItemData? GetQuestItem(QuestBaseData? quest, QuestProgress? progress) => quest?.elements.FirstOrDefault() switch
    {
        CollectRecipeStep step when progress != null => step.GetItems(progress.GetStep(step)).FirstOrDefault(),
        StartRecipeStep { type: StartRecipeStep.StepType.CostItem } step => step.costItem,
        EarnResourcesStep step => step.stack.item,
        _ => null,
    };
}
