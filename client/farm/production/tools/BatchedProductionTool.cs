using Corvane.Farm;
using Corvane.Gui.Shell;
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

/// <summary>
/// What a tool has done to buildings in one sweep. They and the counters show it at once, but it is sent in one request
/// when the tool is let go.
/// </summary>
public sealed class ProductionEntityRecipeBatching
{
    /// <summary>On the way, whichever tool did it: until the answer is there, a building seems to hold what it held before.</summary>
    static readonly PerRun<List<Info>> Sent = new(() => []);

    readonly List<Info> _entities = [];

    /// <summary>How many slots wait to be sent.</summary>
    public int Length => _entities.Count;

    /// <summary>Also while its request is on the way.</summary>
    public bool Contains(ProductionEntityBehaviour entity, int slotId) =>
        _entities.Exists(info => info.Is(entity, slotId)) || Sent.Value.Exists(info => info.Is(entity, slotId));

    /// <summary>The rewards that lie in the slots.</summary>
    public IEnumerable<ItemStack> GetSlotAwards() =>
        _entities.SelectMany(info => Recipes.InstanceReadonly.GetSlotAwards(info.entity.SceneId, info.slotId));

    /// <param name="entity">The building.</param>
    /// <param name="slotId">Its slot.</param>
    /// <param name="recipe">What it shows from now on; null is an empty slot.</param>
    /// <param name="change">What that does to the wallet.</param>
    public void Append(ProductionEntityBehaviour entity, int slotId, RecipeData? recipe, IEnumerable<ItemStack> change)
    {
        entity.SetRecipeState(recipe, slotId);
        _entities.Add(new(entity, slotId, new FakeStack([.. change]).Fake()));
    }

    /// <summary>Sends what waits. If that fails, the buildings show again what they really hold.</summary>
    public async Task Apply(Func<Recipes.BuildingSlotInfo[], Task> send)
    {
        if (Length == 0)
            return;
        // What comes meanwhile goes with the next request.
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
