using Corvane.Farm;
using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>A tool for which one sweep is one request.</summary>
public abstract class BatchedProductionTool : IFarmProductionTool
{
    bool _active;

    public abstract string Icon { get; }
    public abstract LString Name { get; }
    public abstract LString Hint { get; }

    public virtual RecipeData? Data => null;
    public virtual int? Count => null;
    public virtual bool CanDrag => true;
    public virtual bool CanUse => true;
    public virtual bool HideOnDrag => true;
    public virtual bool ShowTooltipOnDrag => false;
    public virtual int RequiredLevel => 0;

    protected ProductionEntityRecipeBatching batching { get; } = new();

    public virtual void OnActivate() => _active = true;

    public virtual void OnDeactivate()
    {
        _active = false;
        // Something may have been accepted while the last request was under way.
        FlushRequest().Forget();
    }

    public abstract bool Suits(ProductionEntityBehaviour entity);

    public bool ExistInBatching(ProductionEntityBehaviour entity, int slotId) => batching.Contains(entity, slotId);

    public async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!Suits(entity) || batching.Contains(entity, slotId))
            return false;
        if (await OnApply(entity, slotId) && _active)
            return true;
        // A question may have taken longer than the sweep.
        await FlushRequest();
        return false;
    }

    public Task FlushRequest() => batching.Apply(Send);

    /// <summary>Puts the slot into the batch, if the player can and wants to.</summary>
    protected abstract Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId);

    protected abstract Task Send(Recipes.BuildingSlotInfo[] slots);
}
