using System.Collections.Concurrent;
using Corvane.Modules;

namespace Corvane;

/// <summary>Creates and caches the item maps, which tell where each item comes from and at which player level it is available.</summary>
/// <remarks>
/// There is one map for each combination of experiments. The configuration contains one record of this class. The record has
/// no data; it only makes sure that the cached maps are discarded before a new configuration is loaded.
/// </remarks>
public class ItemsMap : GameItem, ISingletonConfig
{
    static readonly ConcurrentDictionary<ulong, Lazy<ItemsMapCalc>> Variants = new();

    /// <summary>The item map for the current player's experiments. It tells where each item comes from and at which player level it is available.</summary>
    public static ItemsMapCalc Instance
    {
        get
        {
            ulong experiments = Experiments.InstanceReadonly?.CalculateHashCode() ?? 0;
            if (Variants.TryGetValue(experiments, out var known) && known.IsValueCreated)
                return known.Value;
            try
            {
                return Variants.GetOrAdd(experiments, _ => new(Create)).Value;
            }
            catch
            {
                Variants.TryRemove(experiments, out _); // Lets the next caller try again.
                throw;
            }
        }
    }

    /// <summary>Whether this thread is creating an item map. During this time, <see cref="Instance"/> must not be used.</summary>
    [field: ThreadStatic]
    public static bool IsBeingCreated { get; private set; }

    public void ClearInstance() => Variants.Clear();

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
