using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>What the player drags over buildings of the farm: seeds, a sickle, feed.</summary>
public interface IFarmProductionTool : IProductionTool
{
    /// <summary>The recipe that it starts; null for other tools.</summary>
    RecipeData? Data { get; }

    /// <summary>What it takes for each building.</summary>
    ItemStack[] Cost => Data?.cost ?? [];

    /// <summary>What to do with it.</summary>
    LString Hint { get; }

    /// <summary>The player level that unlocks it; 0 once it is.</summary>
    int RequiredLevel => 0;

    /// <summary>The building waits for just this.</summary>
    bool Suits(ProductionEntityBehaviour entity);

    /// <returns>Whether it worked. What is missing is offered to the player first.</returns>
    Task<bool> Apply(ProductionEntityBehaviour entity, int slotId);
}

/// <summary>Takes what is ready. The player wants all of it, also from buildings that only lie on the way.</summary>
public interface IHarvestTool : IFarmProductionTool
{
    /// <summary>The barn still takes what is ready in both.</summary>
    bool HasRoomFor(ProductionEntityBehaviour one, ProductionEntityBehaviour other);
}
