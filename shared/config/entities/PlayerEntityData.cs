namespace Corvane;

/// <summary>Something that the player places on the farm.</summary>
public class PlayerEntityData : EntityData
{
    public SoundEntityData? sounds;

    public virtual bool IsCityEntity => false;

    /// <summary>What the farm keeps of each copy.</summary>
    public virtual Type objectType => typeof(PlayerEntity);

    /// <summary>What holds for the copy with that index; -1 asks for the next copy that the player may buy.</summary>
    public virtual EntityPerInstanceData GetPerInstanceData(int index) => EntityPerInstanceData.Empty;

    /// <summary>What the player lacks for that copy.</summary>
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

    /// <summary>None for anything but a production building outside experiments.</summary>
    int? LowestRecipeLevel() =>
        this is ProductionBuildingData { recipes: { elements.Length: > 0 } recipes } && !VariantExtender.IsVariant(this) && !VariantExtender.IsVariant(recipes)
            ? recipes.elements.Min(recipe => recipe.level)
            : null;
}
