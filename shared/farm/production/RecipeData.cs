using Corvane.Modules;

namespace Corvane;

/// <summary>A recipe. It turns <see cref="cost"/> into <see cref="rewards"/> within <see cref="duration"/>.</summary>
public class RecipeData : GameItemComponent, IServerEvent
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public new enum Columns
    {
        Rewards,
        Level,
        Duration,
        Cost,
    }

    /// <summary>The icon of the first product.</summary>
    public Icon icon = new();

    public AssetReferenceGameObject progressView = new();

    /// <summary>The player level that unlocks the recipe.</summary>
    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    [SheetColumn(Columns.Rewards)]
    public ItemStack[] rewards = [];

    /// <summary>The duration without upgrades and perks.</summary>
    [SheetColumn(Columns.Duration)]
    public Duration duration;

    public SoundRecipeData? sounds;

    public bool CanUse => Inventory.InstanceReadonly.level >= level;

    /// <summary>Whether the recipe uses golden feed, with which animals are faster and yield more.</summary>
    public bool IsGoldenFeed => cost.Any(stack => stack.itemId == GlobalConfigs.Instance.items.goldenFeed.itemId);

    public ItemSource ItemSource => GetOwner<BuildingRecipesData>()!.ItemSource;
}
