namespace Corvane;

/// <summary>Recipes of animal houses, in which each animal takes one slot.</summary>
public class AnimalsRecipesData : BuildingRecipesData
{
    /// <summary>The houses are drawn with so many stalls.</summary>
    const int Stalls = 6;

    /// <summary>What holds for one copy of the house.</summary>
    public class PerInstanceData
    {
        /// <summary>Columns of the designers' sheets.</summary>
        public enum Columns
        {
            BaseSlotCount,
            UpgradeCost,
        }

        [SheetColumn(Columns.BaseSlotCount)]
        public int baseSlotCount = 1;

        /// <summary>The prices of further slots, in the order in which they are bought.</summary>
        [SheetColumn(Columns.UpgradeCost)]
        public ItemStack[] upgradeQueueCost = [];

        public int MaxSlotCount => baseSlotCount + upgradeQueueCost.Length;
    }

    /// <summary>The player level from which slots are sold.</summary>
    [SheetColumn(Columns.SlotRequiredLevel)]
    public int slotRequiredLevel = 1;

    public PerInstanceData[] perInstanceData = [];

    public override Type RecipeHostType => typeof(RecipeHostAnimals);
    public override ItemSource ItemSource => ItemSource.Animals;

    public int MaxSlotCount => perInstanceData.Max(instance => instance.MaxSlotCount);

    public Requirement? SlotRequirements => Requirement.Level(slotRequiredLevel, CompareType.GreaterOrEqual);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (perInstanceData.Length == 0)
            result.Invalid(nameof(perInstanceData));
        for (int i = 0; i < perInstanceData.Length; i++)
        {
            var instance = perInstanceData[i];
            if (instance.baseSlotCount < 1)
                result.LogError($"Нет базовых слотов для домика <b>{i + 1}</b>", Validation.Flags.Default);
            if (instance.upgradeQueueCost.Length == 0)
                result.LogError($"Нет слотов для покупки для домика <b>{i + 1}</b>", Validation.Flags.Default);
            if (instance.MaxSlotCount > Stalls)
                result.LogError($"Более {Stalls} слотов для домика <b>{i + 1}</b>", Validation.Flags.Default);
        }
    }
}
