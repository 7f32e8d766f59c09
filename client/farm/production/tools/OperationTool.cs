using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>A tool that sends a separate request for each building, immediately when it is used.</summary>
public abstract class OperationTool(ProductionToolData toolData) : IFarmProductionTool
{
    public string Icon => toolData.icon.guid;
    public LString Name => toolData.caption;
    public abstract LString Hint { get; }
    public virtual int? Count => null;
    public virtual ItemStack[] Cost => [];
    public bool CanUse => toolData.GetRequirement().Satisfied();
    public bool HideOnDrag => true;
    public virtual bool ShowTooltipOnDrag => true;
    public int RequiredLevel => CanUse ? 0 : toolData.level;

    public virtual void OnActivate() { }

    public abstract bool Suits(ProductionEntityBehaviour entity);

    public abstract Task<bool> Apply(ProductionEntityBehaviour entity, int slotId);
}
