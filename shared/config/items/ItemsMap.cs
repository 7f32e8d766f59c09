using System.Collections.Concurrent;
using Corvane.Modules;

namespace Corvane;

/// <summary>Creates and caches the item maps, which tell where each item comes from and at which player level it is available.</summary>
/// <remarks>
/// Experiments can change the configuration, so each combination of experiments has its own map. The configuration contains one record of this class. It has
/// no data, but receives the call of <see cref="ClearInstance"/> before a new configuration is loaded.
/// </remarks>
public class ItemsMap : GameItem, ISingletonConfig
{
    /// <summary>The maps by the hash of their experiments. If several threads need a new map, one creates it, and the others wait.</summary>
    static readonly ConcurrentDictionary<ulong, Lazy<ItemsMapCalc>> Variants = new();

    /// <summary>The item map for the current player's experiments. If no profile is loaded, the one without experiments.</summary>
    public static ItemsMapCalc Instance => GetOrCreate(Experiments.InstanceReadonly?.CalculateHashCode() ?? 0);

    /// <summary>Whether this thread is creating an item map. <see cref="Instance"/> must not be used then, because the map would need itself.</summary>
    [field: ThreadStatic]
    public static bool IsBeingCreated { get; private set; }

    public void ClearInstance() => Variants.Clear();

    static ItemsMapCalc GetOrCreate(ulong experiments)
    {
        var map = Variants.GetOrAdd(experiments, _ => new(Create));
        try
        {
            return map.Value;
        }
        catch
        {
            // A Lazy keeps its exception forever, so the next caller needs a new one.
            Variants.TryRemove(new(experiments, map));
            throw;
        }
    }

    static ItemsMapCalc Create()
    {
        IsBeingCreated = true;
        try
        {
            return ItemsMapBuilder.Build();
        }
        finally
        {
            IsBeingCreated = false;
        }
    }
}
