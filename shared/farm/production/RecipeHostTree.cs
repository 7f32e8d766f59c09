namespace Corvane;

/// <summary>The production of a fruit tree. Fruit grows again after each harvest, until the tree decays and must be chopped or restored.</summary>
public sealed class RecipeHostTree : RecipeHostSingle
{
    /// <summary>The number of harvests since the tree was planted or restored.</summary>
    public int currentHarvest { get; internal set; }

    public new TreeRecipesData data => (TreeRecipesData)base.data;

    public bool IsDecayed => currentHarvest >= data.totalHarvestingBeforeDecay;

    public bool CanRestore => IsDecayed && (data.restoreTool?.GetRequirement()).Satisfied();

    public override bool CanStart => !IsDecayed && base.CanStart;

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        AddRecipe();
    }

    public override void AddRecipe(FileId recipeId, int slot)
    {
        if (IsDecayed)
            Fail("Can't start a recipe on a decayed tree");
        base.AddRecipe(recipeId, slot);
    }

    public override bool PrepareCollect(int slot, int cash)
    {
        bool rewarded = base.PrepareCollect(slot, cash);
        currentHarvest++;
        if (!IsDecayed)
            AddRecipe();
        return rewarded;
    }

    public void Restore()
    {
        currentHarvest = 0;
        AddRecipe();
    }

    /// <summary>Starts the only recipe of the tree and pays its cost.</summary>
    void AddRecipe()
    {
        var fruit = data.elements[0];
        AddRecipe(fruit.fileId, slot: 0);
        RecipesUtils.StartRecipe(fruit, count: 1);
    }
}
