namespace Corvane;

/// <summary>Recipes of animal houses, in which each animal takes one slot.</summary>
public class AnimalsRecipesData : BuildingRecipesData
{
    /// <summary>What holds for one copy of the house.</summary>
    public class PerInstanceData
    {
        public int baseSlotCount = 1;

        /// <summary>The prices of further slots, in the order in which they are bought.</summary>
        public ItemStack[] upgradeQueueCost = [];

        public int MaxSlotCount => baseSlotCount + upgradeQueueCost.Length;
    }

    /// <summary>The player level from which slots are sold.</summary>
    public int slotRequiredLevel = 1;

    public PerInstanceData[] perInstanceData = [];

    public override ItemSource ItemSource => ItemSource.Animals;
}
