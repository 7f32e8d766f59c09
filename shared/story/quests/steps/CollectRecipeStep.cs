namespace Corvane;

/// <summary>Collect goods from one kind of production.</summary>
public class CollectRecipeStep : SimpleQuestStep
{
    public ItemSource itemSource;

    /// <summary>Only these count.</summary>
    public ItemData[] anyItem = [];
}
