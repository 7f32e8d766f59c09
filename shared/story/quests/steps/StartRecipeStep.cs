namespace Corvane;

/// <summary>A task to start certain recipes.</summary>
public class StartRecipeStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<StartRecipeEvent>, ILongTermQuestStep
{
    public enum StepType
    {
        /// <summary>Counts all recipes with the given <see cref="StartRecipeStep.itemSource"/>, such as those of all fields.</summary>
        ItemSource = 0,

        /// <summary>Counts all recipes of one kind of building, such as the bakery.</summary>
        AnyRecipe = 1,
        SingleRecipe = 2,

        /// <summary>Counts how many units of an item the recipes use.</summary>
        CostItem = 3,
    }

    public StepType type;
    public BuildingRecipesData? container;
    public RecipeData? recipe;
    public ItemSource itemSource;
    public ItemData? costItem;

    public bool Capture(StartRecipeEvent data, QuestStepProgress progress)
    {
        int counted = type switch
        {
            StepType.ItemSource => data.recipe.ItemSource == itemSource ? 1 : 0,
            StepType.AnyRecipe => container is not null && data.recipe.ItemId == container.itemId ? 1 : 0,
            StepType.SingleRecipe => recipe is not null && data.recipe.ItemId == recipe.ItemId && data.recipe.fileId == recipe.fileId ? 1 : 0,
            StepType.CostItem => data.recipe.cost.FirstOrDefault(stack => stack.itemId == costItem?.itemId).amount,
            _ => 0,
        };
        progress.progress += counted * data.count;
        return counted > 0;
    }
}
