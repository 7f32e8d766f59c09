using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>A tool that the player uses on farm buildings, such as seeds, a sickle or feed.</summary>
public interface IFarmProductionTool : IProductionTool
{
    /// <summary>The recipe that the tool starts, or null if it does something else.</summary>
    RecipeData? Data => null;

    /// <summary>The price that the tool's tooltip shows for one slot. Empty if it shows none.</summary>
    ItemStack[] Cost => Data?.cost ?? [];

    /// <summary>The text that tells the player how to use the tool.</summary>
    LString Hint { get; }

    /// <summary>The player level that unlocks the tool, or 0 if it is already unlocked.</summary>
    int RequiredLevel => 0;

    /// <summary>Returns whether the tool can be used on a building, according to the profile. A use changes the profile only after its request.</summary>
    bool Suits(ProductionEntityBehaviour entity);

    /// <summary>Uses the tool on a slot of a building. If items are missing, the player can buy them first.</summary>
    Task<bool> Apply(ProductionEntityBehaviour entity, int slotId);
}

/// <summary>A tool that collects finished products, such as the sickle.</summary>
public interface IHarvestTool : IFarmProductionTool
{
    /// <summary>Returns whether the barn has space for the finished products of both buildings.</summary>
    bool HasRoomFor(ProductionEntityBehaviour one, ProductionEntityBehaviour other);
}
