namespace Corvane;

/// <summary>The recipes of a factory, such as a bakery, and the upgrades that players can buy for it.</summary>
/// <remarks>A factory makes one product after another, and keeps them on a shelf until the player collects them.</remarks>
public class FactoryRecipesData : BuildingRecipesData
{
    /// <summary>The number of queue slots in a new factory.</summary>
    [SheetColumn(Columns.BaseSlotCount)]
    public int baseSlotCount = 1;

    /// <summary>The number of finished products that fit on the shelf, without upgrades.</summary>
    [SheetColumn(Columns.BufferStorage)]
    public int bufferStorage = 6;

    /// <summary>The upgrades, such as a larger shelf, or null if there are none. Players buy each of them in several steps.</summary>
    public RecipesUpgradesData? upgrades;

    /// <summary>The price of each upgrade level. Every factory starts at the first level, so its price is never charged.</summary>
    /// <remarks>Each step of any upgrade raises the level by one, and costs the price of the new level.</remarks>
    public RecipesLevelData[] levels = [];

    public override Type RecipeHostType => typeof(RecipeHostFactory);
    public override ItemSource ItemSource => ItemSource.Factory;

    /// <summary>The number of finished products that fit on the shelf with all upgrades.</summary>
    public int MaxStorageCount => upgrades?.GetMaxUpgraded(bufferStorage, RecipesUpgradeType.Storage) ?? bufferStorage;

    /// <summary>Returns the price of the next upgrade, or null if the factory has its highest level.</summary>
    /// <param name="level">The factory's current level. Levels are counted from 1, so this is also the index of the next one.</param>
    public ItemStack[]? GetUpgradeCost(int level) => levels.At(level)?.cost;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        // There must be a source of these items, but it doesn't matter at which player level.
        foreach (var level in levels)
            context.AddUsage(level.cost, this, level: int.MaxValue, required: true);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (baseSlotCount < 1)
            result.Invalid(nameof(baseSlotCount));
        if (bufferStorage < 1)
            result.Invalid(nameof(bufferStorage));
        // Without upgrades, the game uses none of the prices.
        if (upgrades is null)
            return;

        // These messages are for the game's designers, whose language is Russian.
        for (int i = 1; i < levels.Length; i++)
            if (levels[i].cost.Length == 0 || levels[i].cost.Any(stack => !stack.exists))
                result.LogError($"Неверная стоимость уровня {i + 1}", Validation.Flags.Default); // "Wrong price of level …"
        if (levels.Length != upgrades.Count + 1)
            result.LogError("Не совпадает кол-во уровней и апгрейдов", Validation.Flags.Default); // "The numbers of levels and upgrades don't match"
    }
}
