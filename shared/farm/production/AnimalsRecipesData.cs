namespace Corvane;

/// <summary>The recipes of a pen, a building with animals. Each animal has one slot, for one recipe at a time.</summary>
public class AnimalsRecipesData : BuildingRecipesData
{
    /// <summary>The highest possible number of slots in a pen. The client's <c>PenKind</c> has no more places for animals.</summary>
    const int Stalls = 6;

    /// <summary>The number and prices of slots in one pen. The player's second pen of the same kind can have other prices than the first.</summary>
    public class PerInstanceData
    {
        /// <summary>The columns of this class in the designers' spreadsheets.</summary>
        public enum Columns
        {
            BaseSlotCount,
            UpgradeCost,
        }

        /// <summary>The number of slots in a new pen.</summary>
        [SheetColumn(Columns.BaseSlotCount)]
        public int baseSlotCount = 1;

        /// <summary>The price of each additional slot, in the order of purchase.</summary>
        [SheetColumn(Columns.UpgradeCost)]
        public ItemStack[] upgradeQueueCost = [];

        public int MaxSlotCount => baseSlotCount + upgradeQueueCost.Length;
    }

    /// <summary>The player level from which additional slots can be bought.</summary>
    [SheetColumn(BuildingRecipesData.Columns.SlotRequiredLevel)]
    public int slotRequiredLevel = 1;

    /// <summary>The settings of the player's first pen of this kind, the second, and so on. Further pens use the last ones.</summary>
    /// <remarks>Never empty in the finished game, because <see cref="Validate"/> reports that as an error.</remarks>
    public PerInstanceData[] perInstanceData = [];

    public override Type RecipeHostType => typeof(RecipeHostAnimals);
    public override ItemSource ItemSource => ItemSource.Animals;

    /// <summary>The highest number of slots that any pen of this kind can have.</summary>
    public int MaxSlotCount => perInstanceData.Max(instance => instance.MaxSlotCount);

    /// <summary>The unmet requirement for buying slots, or null.</summary>
    public Requirement? SlotRequirements => Requirement.Level(slotRequiredLevel, CompareType.GreaterOrEqual);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (perInstanceData.Length == 0)
            result.Invalid(nameof(perInstanceData));
        for (int i = 0; i < perInstanceData.Length; i++)
            ValidatePen(perInstanceData[i], i + 1, result);
    }

    /// <summary>Reports a pen that has no slots at first, has none to buy, or can get more slots than stalls.</summary>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    static void ValidatePen(PerInstanceData pen, int number, Validation.Result result)
    {
        if (pen.baseSlotCount < 1)
            result.LogError($"Нет базовых слотов для домика <b>{number}</b>", Validation.Flags.Default);
        if (pen.upgradeQueueCost.Length == 0)
            result.LogError($"Нет слотов для покупки для домика <b>{number}</b>", Validation.Flags.Default);
        if (pen.MaxSlotCount > Stalls)
            result.LogError($"Более {Stalls} слотов для домика <b>{number}</b>", Validation.Flags.Default);
    }
}
