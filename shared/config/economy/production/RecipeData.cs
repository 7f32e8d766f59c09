namespace Corvane;

/// <summary>Turns <see cref="cost"/> into <see cref="rewards"/> in a certain time.</summary>
public class RecipeData : GameItemComponent
{
    /// <summary>The picture of the first product.</summary>
    public Icon icon = new();

    public AssetReferenceGameObject progressView = new();

    /// <summary>The player level from which the recipe may be used.</summary>
    public int level;

    public ItemStack[] cost = [];
    public ItemStack[] rewards = [];

    /// <summary>Before upgrades and perks.</summary>
    public Duration duration;

    public SoundRecipeData? sounds;

    public ItemSource ItemSource => GetOwner<BuildingRecipesData>()!.ItemSource;
}
