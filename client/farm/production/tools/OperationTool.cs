using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>The base class of the tools for trees. They send a separate request for each tree, immediately when they are used.</summary>
public abstract class OperationTool(ProductionToolData toolData) : IFarmProductionTool
{
    public string Icon => toolData.icon.guid;
    public LString Name => toolData.caption;
    public abstract LString Hint { get; }

    /// <summary>The number on the tool's tile, or null for none.</summary>
    public virtual int? Count => null;

    /// <summary>What the player pays each time the tool is used.</summary>
    public virtual ItemStack[] Cost => [];

    /// <summary>Whether the player's level is high enough for the tool.</summary>
    public bool CanUse => toolData.GetRequirement().Satisfied();

    /// <summary>The player level that unlocks the tool, or 0 if it is already unlocked.</summary>
    public int RequiredLevel => CanUse ? 0 : toolData.level;

    /// <summary>True, because the panel would cover some of the trees.</summary>
    public bool HideOnDrag => true;

    /// <summary>Whether the tool's tooltip stays beside it at the beginning of a drag.</summary>
    public virtual bool ShowTooltipOnDrag => true;

    public virtual void OnActivate() { }

    /// <summary>Returns whether the tool can be used on a tree in its current state.</summary>
    public abstract bool Suits(ProductionEntityBehaviour entity);

    /// <summary>Uses the tool on a tree, which has only the slot 0. If items are missing, the player can buy them first.</summary>
    /// <returns>True if the tool was used. Its picture then swings.</returns>
    public abstract Task<bool> Apply(ProductionEntityBehaviour entity, int slotId);
}
