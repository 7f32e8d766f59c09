using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Gui.Farm;

/// <summary>
/// What a tool has done to buildings in one sweep. They and the counters show it at once, but it is sent in one request
/// when the tool is let go.
/// </summary>
public sealed class ProductionEntityRecipeBatching
{
    readonly List<Info> _entities = [], _sent = [];

    /// <summary>How many slots wait to be sent.</summary>
    public int Length => _entities.Count;

    /// <summary>Also while its request is on the way.</summary>
    public bool Contains(ProductionEntityBehaviour entity, int slotId) =>
        _entities.Exists(info => info.Is(entity, slotId)) || _sent.Exists(info => info.Is(entity, slotId));

    /// <summary>The rewards that lie in the slots.</summary>
    public IEnumerable<ItemStack> GetSlotAwards() =>
        _entities.SelectMany(info => Recipes.InstanceReadonly.GetSlotAwards(info.entity.SceneId, info.slotId));

    /// <param name="entity">The building.</param>
    /// <param name="slotId">Its slot.</param>
    /// <param name="recipe">What it shows from now on; none is an empty slot.</param>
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
        _sent.AddRange(batch);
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
                _sent.Remove(info);
            }
        }
    }

    sealed record Info(ProductionEntityBehaviour entity, int slotId, FakeStack fake)
    {
        public bool Is(ProductionEntityBehaviour other, int slot) => entity == other && slotId == slot;
    }
}
