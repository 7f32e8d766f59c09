using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>Measures how long the game's calculations for one frame take on a farm with 1,000 buildings, most of which are producing something.</summary>
/// <remarks>The limit for all benchmarks of this class together is 1 ms. <see cref="FinishTimes"/> must not allocate memory.</remarks>
[MemoryDiagnoser]
public class FarmFrame
{
    const int Buildings = 1000;

    PlayerMapCollection _map = null!;
    SceneId[] _ids = [];
    RecipeHost[] _hosts = [];
    RecipeHostFactory[] _factories = [];
    ProductionBuildingData[] _kinds = [];

    [GlobalSetup]
    public async Task Load()
    {
        GrownProfile.Play(await GrownProfile.NewPlayer());
        Inventory.Instance.level = 50;

        _kinds = [.. GameData.All<ProductionBuildingData>().Where(building => building.recipes != null)];
        var farm = PlayerMap.Instance;
        for (int i = 0; farm.objects.Count < Buildings; i++)
            farm.Spawn(_kinds[i % _kinds.Length], x: 0, y: 0, flip: false, spawnBuilt: true);
        _map = farm.objects;
        _ids = [.. _map.Keys];
        _hosts = [.. _ids.Select(id => Recipes.Instance.buildings[id]).OfType<RecipeHost>()];
        _factories = [.. _hosts.OfType<RecipeHostFactory>()];
        foreach (var host in _hosts)
            while (host.CanStart)
                host.AddRecipe(host.data.elements[0].fileId, host.FindFreeSlot());
        Console.WriteLine($"{_ids.Length} entities, {_hosts.Length} with production, {_factories.Length} of them factories");
    }

    /// <summary>Looks up the order of each building within its kind: 0 for the first mill, 1 for the second.</summary>
    [Benchmark]
    public int Orders()
    {
        int sum = 0;
        foreach (var id in _ids)
            sum += _map.GetEntityOrder(id);
        return sum;
    }

    /// <summary>Counts the buildings of each kind, as the shop does, and loops over them.</summary>
    [Benchmark]
    public int Kinds()
    {
        int sum = 0;
        foreach (var kind in _kinds)
        {
            sum += _map.CountOf(kind.itemId);
            foreach (var (_, entity) in _map.GetAllEntityById(kind.itemId))
                sum += entity.d ? 1 : 0;
        }
        return sum;
    }

    [Benchmark]
    public int FinishTimes()
    {
        int sum = 0;
        foreach (var host in _hosts)
            sum += host.FinishTime.value;
        return sum;
    }

    [Benchmark]
    public int Shelves()
    {
        int sum = 0;
        foreach (var factory in _factories)
        {
            factory.Collapse();
            sum += factory.Ready;
        }
        return sum;
    }
}
