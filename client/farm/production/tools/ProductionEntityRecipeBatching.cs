using Corvane.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>The changes that a tool has made to buildings. Buildings and counters show them immediately, but they are sent later, in one request.</summary>
public sealed class ProductionEntityRecipeBatching
{
    /// <summary>The changes that are being sent now, by any tool. The profile still contains the old state of their slots.</summary>
    static readonly PerRun<List<Info>> Sent = new(() => []);

    readonly List<Info> _entities = [];

    /// <summary>The number of changes that are waiting to be sent.</summary>
    public int Length => _entities.Count;

    /// <summary>Returns whether a slot has a change that is waiting to be sent or being sent.</summary>
    public bool Contains(ProductionEntityBehaviour entity, int slotId) =>
        _entities.Concat(Sent.Value).Any(info => info.entity == entity && info.slotId == slotId);

    /// <summary>Returns the products in the slots whose changes are waiting. A tool that collects products will give them to the player.</summary>
    public IEnumerable<ItemStack> GetSlotAwards() =>
        _entities.SelectMany(info => Recipes.InstanceReadonly.GetSlotAwards(info.entity.SceneId, info.slotId));

    /// <summary>Adds the change of a slot, and shows it immediately.</summary>
    /// <param name="recipe">The recipe that the slot will contain, or null if it will be empty.</param>
    /// <param name="change">What the player will get. Amounts that the player will pay are negative.</param>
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

    /// <param name="fake">Makes the counters show the change until the request has completed.</param>
    sealed record Info(ProductionEntityBehaviour entity, int slotId, FakeStack fake);
}
