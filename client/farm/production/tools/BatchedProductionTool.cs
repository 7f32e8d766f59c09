using Corvane.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>A tool that collects its changes while the player uses it, and then sends them in one request.</summary>
public abstract class BatchedProductionTool : IFarmProductionTool
{
    bool _active;

    public abstract string Icon { get; }
    public abstract LString Name { get; }
    public abstract LString Hint { get; }

    public virtual RecipeData? Data => null;
    public virtual int? Count => null;
    public virtual bool CanUse => true;
    public virtual bool HideOnDrag => true;
    public virtual bool ShowTooltipOnDrag => false;
    public virtual int RequiredLevel => 0;

    /// <summary>Called with the index of a slot that the tool has changed, before the request is sent.</summary>
    public Action<int>? RefreshSlotAction { get; init; }

    protected ProductionEntityRecipeBatching batching { get; } = new();

    public virtual void OnActivate() => _active = true;

    public virtual void OnDeactivate()
    {
        _active = false;
        // More changes may have been added while the last request was being sent.
        FlushRequest().Forget();
    }

    public abstract bool Suits(ProductionEntityBehaviour entity);

    public bool ExistInBatching(ProductionEntityBehaviour entity, int slotId) => batching.Contains(entity, slotId);

    public async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!Suits(entity) || batching.Contains(entity, slotId))
            return false;
        bool isApplied = await OnApply(entity, slotId);
        if (isApplied)
            RefreshSlotAction?.Invoke(slotId);
        if (isApplied && _active)
            return true;
        // If the player released the tool while a question about missing items was open, OnDeactivate has sent the batch without this change.
        await FlushRequest();
        return false;
    }

    public Task FlushRequest() => batching.Apply(Send);

    /// <summary>Adds the change of a slot to the batch. Returns false if the player can't or doesn't want to use the tool there.</summary>
    protected abstract Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId);

    protected abstract Task Send(Recipes.BuildingSlotInfo[] slots);
}

/// <summary>The changes that a tool has made to buildings. Buildings and counters show them immediately, but they are sent later, in one request.</summary>
public sealed class ProductionEntityRecipeBatching
{
    /// <summary>The slots whose changes are being sent now, by any tool. Until the request has completed, the profile contains their old state.</summary>
    static readonly PerRun<List<Info>> Sent = new(() => []);

    readonly List<Info> _entities = [];

    /// <summary>The number of changes that are waiting to be sent.</summary>
    public int Length => _entities.Count;

    /// <summary>Returns whether a slot has a change that is waiting to be sent or being sent.</summary>
    public bool Contains(ProductionEntityBehaviour entity, int slotId) =>
        _entities.Exists(info => info.Is(entity, slotId)) || Sent.Value.Exists(info => info.Is(entity, slotId));

    public IEnumerable<ItemStack> GetSlotAwards() =>
        _entities.SelectMany(info => Recipes.InstanceReadonly.GetSlotAwards(info.entity.SceneId, info.slotId));

    /// <summary>Adds the change of a slot, and shows it immediately.</summary>
    public void Append(ProductionEntityBehaviour entity, int slotId, RecipeData? recipe, IEnumerable<ItemStack> change)
    {
        entity.SetRecipeState(recipe, slotId);
        _entities.Add(new(entity, slotId, new FakeStack([.. change]).Fake()));
    }

    /// <summary>Sends all waiting changes. If the request fails, the buildings show their state in the profile again.</summary>
    public async Task Apply(Func<Recipes.BuildingSlotInfo[], Task> send)
    {
        if (Length == 0)
            return;
        // Changes that are added during the request belong to the next one.
        Info[] batch = [.. _entities];
        _entities.Clear();
        var sent = Sent.Value;
        sent.AddRange(batch);
        try
        {
            await send([.. batch.Select(info => new Recipes.BuildingSlotInfo(info.entity.SceneId, info.slotId))]);
        }
        catch
        {
            foreach (var info in batch)
                if (!info.entity.IsDestroyed)
                    info.entity.ResetRecipeState();
            throw;
        }
        finally
        {
            foreach (var info in batch)
            {
                info.fake.Dispose();
                sent.Remove(info);
            }
        }
    }

    sealed record Info(ProductionEntityBehaviour entity, int slotId, FakeStack fake)
    {
        public bool Is(ProductionEntityBehaviour other, int slot) => entity == other && slotId == slot;
    }
}
