namespace Corvane;

/// <summary>The recipes of one kind of building. Each subclass is for one kind of production, such as fields or factories.</summary>
public abstract class BuildingRecipesData : GameItemContainer<RecipeData>
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        BaseSlotCount,
        BufferStorage,
        SlotRequiredLevel,
        Instance,
    }

    /// <summary>The subclass of <see cref="RecipeHost"/> that runs these recipes in a player's building.</summary>
    public virtual Type RecipeHostType => typeof(RecipeHostSingle);

    public abstract ItemSource ItemSource { get; }

    public override string? NameColumn
    {
        get
        {
            if (ItemsMap.Instance.GetProductionBuilding(this) is { } building)
                return building.caption.ToString();
            Logger.Current.LogWarning("No production building for recipes " + name);
            return null;
        }
    }

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var recipe in elements)
        {
            context.AddRecipe(recipe);
            context.AddUsage(recipe.rewards, this, recipe.level, required: false);
            context.AddUsage(recipe.cost, this, recipe.level, required: true);
        }
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        new RecipesValidation(this, context, result).Run();
    }
}
