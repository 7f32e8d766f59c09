using Corvane.Modules;

namespace Corvane;

/// <summary>Turns <see cref="cost"/> into <see cref="rewards"/> in a certain time.</summary>
public class RecipeData : GameItemComponent, IServerEvent
{
    /// <summary>Columns of the designers' sheets.</summary>
    public new enum Columns
    {
        Rewards,
        Level,
        Duration,
        Cost,
    }

    /// <summary>The picture of the first product.</summary>
    public Icon icon = new();

    public AssetReferenceGameObject progressView = new();

    /// <summary>The player level from which the recipe may be used.</summary>
    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    [SheetColumn(Columns.Rewards)]
    public ItemStack[] rewards = [];

    /// <summary>Before upgrades and perks.</summary>
    [SheetColumn(Columns.Duration)]
    public Duration duration;

    public SoundRecipeData? sounds;

    public bool CanUse => Inventory.InstanceReadonly.level >= level;

    /// <summary>A faster recipe for animals, fed with something special.</summary>
    public bool IsGoldenFeed => cost.Any(stack => stack.itemId == GlobalConfigs.Instance.items.goldenFeed.itemId);

    public ItemSource ItemSource => GetOwner<BuildingRecipesData>()!.ItemSource;
}
