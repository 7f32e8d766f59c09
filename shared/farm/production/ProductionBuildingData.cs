namespace Corvane;

/// <summary>A building that makes items according to recipes, such as a field, a pen or a factory.</summary>
public class ProductionBuildingData : BuildingData
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        RecipesType,
        RecipesLevel,
    }

    public Variant<BuildingRecipesData> recipesVariant;

    /// <summary>The recipes for the current player. A/B tests can give players other recipes.</summary>
    public BuildingRecipesData? recipes => recipesVariant.ToVariant();

    /// <summary>The kind of production: Factory, Farm, Tree or Animals.</summary>
    [SheetColumn(Columns.RecipesType, canWrite: false)]
    public string? RecipesTypeColumn => recipes?.GetType().Name.Replace("RecipesData", "");

    /// <summary>Returns the lowest player level that unlocks one of the recipes, or 0 if there are none.</summary>
    protected override int GetLevel() => recipes is { elements.Length: > 0 } container ? container.elements.Min(recipe => recipe.level) : 0;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        if (recipes is not null)
            context.AddProductionBuilding(this);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (recipes is FactoryRecipesData)
            for (int i = 0; i < perInstanceData.Length; i++)
                if (perInstanceData[i].requiredPopulation < 1)
                    result.Invalid(nameof(EntityPerInstanceData.requiredPopulation), $"у домика номер <b>{i + 1}</b>");

        if (recipes is { } container && !VariantExtender.IsVariant(this) && !VariantExtender.IsVariant(container))
            CheckSharedRecipes(container, context.GetBuilding(container), result);
    }

    void CheckSharedRecipes(BuildingRecipesData container, ProductionBuildingData? other, Validation.Result result)
    {
        if (other is null || ReferenceEquals(other, this) || VariantExtender.IsVariant(other.recipes))
            return;
        if (VariantExtender.IsVariant(other))
            result.LogWarning($"Рецепты <b>{container.assetName}</b> используются также в домике для АБ теста <b>{other.assetName}</b>. " +
                "Возможно рецепты тоже стоит добавить в АБ тест", Validation.Flags.Default);
        else
            result.LogError($"Рецепты <b>{container.assetName}</b> используются также в домике <b>{other.assetName}</b>", Validation.Flags.Default);
    }
}
