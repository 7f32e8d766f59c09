namespace Corvane;

/// <summary>An object that the player places on the farm.</summary>
public class PlayerEntityData : EntityData
{
    public SoundEntityData? sounds;

    public virtual bool IsCityEntity => false;

    /// <summary>The class that represents a copy of this object in the player's profile.</summary>
    public virtual Type objectType => typeof(PlayerEntity);

    /// <summary>Returns the price and requirements of one of the player's copies of this object. Index -1 means the next copy to buy.</summary>
    public virtual EntityPerInstanceData GetPerInstanceData(int index) => EntityPerInstanceData.Empty;

    /// <summary>Returns the unmet requirements of one of the player's copies, or null if all are met. Index -1 means the next copy to buy.</summary>
    public virtual Requirement? GetRequirement(int index) => GetPerInstanceData(index).GetRequirement();

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (GlobalConfigs.Instance.homeScene.IsOnScene(this) || ShopData.Instance.IsInShop(this))
            return;

        int maxLevel = GlobalConfigs.Instance.maxLevel;
        if (LowestRecipeLevel() is { } level && level <= maxLevel)
            result.LogError($"Не используется в магазине, но минимальный уровень рецептов <b>{level}</b>, " +
                $"а максимальный уровень игрока <b>{maxLevel}</b>", Validation.Flags.Default);
        else
            result.LogWarning("Не используется в магазине", Validation.Flags.Default);
    }

    /// <summary>Returns the lowest player level at which the building has a recipe, or null if it has none.</summary>
    /// <remarks>Also returns null for variants of an experiment. Their base records are validated separately.</remarks>
    int? LowestRecipeLevel() =>
        this is ProductionBuildingData { recipes: { elements.Length: > 0 } recipes } && !VariantExtender.IsVariant(this) && !VariantExtender.IsVariant(recipes)
            ? recipes.elements.Min(recipe => recipe.level)
            : null;
}
