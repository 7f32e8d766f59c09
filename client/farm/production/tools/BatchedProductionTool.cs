using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>A tool whose changes are visible immediately, but are sent together: when the player releases the tool or can't use it any further.</summary>
public abstract class BatchedProductionTool : IFarmProductionTool
{
    bool _active;

    public abstract string Icon { get; }
    public abstract LString Name { get; }
    public abstract LString Hint { get; }

    /// <summary>The recipe that the tool starts, or null if it does something else.</summary>
    public virtual RecipeData? Data => null;

    /// <summary>The number on the tool's tile. If null, the tile of a recipe shows how many of its products the player has.</summary>
    public virtual int? Count => null;

    public virtual bool CanUse => true;

    /// <summary>The player level that unlocks the tool, or 0 if it is already unlocked.</summary>
    public virtual int RequiredLevel => 0;

    /// <summary>Whether the panel is hidden during a drag over the farm, because it would cover some of the buildings.</summary>
    public virtual bool HideOnDrag => true;

    public virtual bool ShowTooltipOnDrag => false;

    /// <summary>Called with the index of a slot that the tool has changed, before the request is sent.</summary>
    public Action<int>? RefreshSlotAction { get; init; }

    /// <summary>The changes that aren't sent yet.</summary>
    protected ProductionEntityRecipeBatching batching { get; } = new();

    public virtual void OnActivate() => _active = true;

    public virtual void OnDeactivate()
    {
        _active = false;
        // Usually, the screen has already sent the batch, but changes may have been added during that request.
        FlushRequest().Forget();
    }

    /// <summary>Returns whether the tool can be used on a building, according to the profile. Changes that aren't sent yet don't count.</summary>
    public abstract bool Suits(ProductionEntityBehaviour entity);

    /// <summary>Returns whether a slot has a change that is waiting to be sent or being sent.</summary>
    public bool ExistInBatching(ProductionEntityBehaviour entity, int slotId) => batching.Contains(entity, slotId);

    /// <summary>Uses the tool on a slot of a building.</summary>
    /// <returns>True if the player can go on with the next slot. False if nothing was changed, or if the player has released the tool meanwhile.</returns>
    public async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!Suits(entity) || ExistInBatching(entity, slotId))
            return false;
        bool isApplied = await OnApply(entity, slotId);
        if (isApplied)
            RefreshSlotAction?.Invoke(slotId);
        // If the player released the tool while a question about missing items was open, OnDeactivate has sent the batch without this change.
        bool canGoOn = isApplied && _active;
        if (!canGoOn)
            await FlushRequest();
        return canGoOn;
    }

    /// <summary>Sends all changes that aren't sent yet.</summary>
    public Task FlushRequest() => batching.Apply(Send);

    /// <summary>Adds the change of a slot to the batch. Returns false if the player can't or doesn't want to use the tool there.</summary>
    protected abstract Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId);

    /// <summary>Sends the request that makes the same change in all these slots.</summary>
    protected abstract Task Send(Recipes.BuildingSlotInfo[] slots);
}
