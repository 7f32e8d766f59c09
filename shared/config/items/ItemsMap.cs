using System.Collections.Concurrent;
using Corvane.Modules;

namespace Corvane;

/// <summary>
/// The item-economy map: where every item comes from, and from which level. Experiments may change that, so there is
/// one map for each set of them.
/// </summary>
/// <remarks>
/// A configuration set holds one such item. It has no data of its own; with it, the maps learn that the set is replaced.
/// </remarks>
public class ItemsMap : GameItem, ISingletonConfig
{
    static readonly ConcurrentDictionary<ulong, Lazy<ItemsMapCalc>> Variants = new();

    /// <summary>The map of the current player. Making one takes a while; both halves of the game share them.</summary>
    public static ItemsMapCalc Instance
    {
        get
        {
            ulong experiments = Experiments.InstanceReadonly?.CalculateHashCode() ?? 0;
            if (Variants.TryGetValue(experiments, out var known) && known.IsValueCreated)
                return known.Value;
            try
            {
                return Variants.GetOrAdd(experiments, _ => new(Make)).Value;
            }
            catch
            {
                Variants.TryRemove(experiments, out _); // The next caller tries again.
                throw;
            }
        }
    }

    /// <summary>A map is being made on this thread. Whoever is asked for its items then must not ask the map.</summary>
    [field: ThreadStatic]
    public static bool IsBeingMade { get; private set; }

    public void ClearInstance() => Variants.Clear();

    static ItemsMapCalc Make()
    {
        IsBeingMade = true;
        try
        {
            return new ItemsMapBuilder().Build();
        }
        finally
        {
            IsBeingMade = false;
        }
    }
}
