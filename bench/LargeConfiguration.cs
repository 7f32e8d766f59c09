using BenchmarkDotNet.Attributes;

namespace Corvane.Bench;

/// <summary>Measures loading a configuration with 3,000 goods (limit: 300 ms) and building its <see cref="ItemsMap"/> (limit: 200 ms).</summary>
[MemoryDiagnoser]
public class LargeConfiguration
{
    CorvaneSharedLogic _core = null!;
    byte[] _pack = null!;
    ItemData _wheat = null!;

    [GlobalSetup]
    public async Task Prepare()
    {
        _core = await BenchedLogic.Start();
        _pack = LargeContent.MakePack();
        Console.WriteLine($"{_pack.Length / 1000} KB");
        await LoadPack();
        _wheat = GameData.All<ItemData>().First();
        CityData.Owner!.slots = [.. GameData.All<CitySlotInstanceData>().Select(lot => new Variant<CitySlotInstanceData>(lot))];
        CityData.Owner.Init();
    }

    [Benchmark]
    public Task LoadPack() => _core.Load(_pack);

    [Benchmark]
    public object MakeItemsMap()
    {
        GameData.All<ItemsMap>().First().ClearInstance();
        return ItemsMap.Instance;
    }

    /// <summary>Looks up an item's variant for the player's A/B tests, as each access to the configuration does. Limits: 20 ns, no allocated memory.</summary>
    [Benchmark]
    public object ResolveItem() => _wheat.ToVariant();

    /// <summary>Finds, for every lot in the town, the lots that depend on it and the first lot of its kind. The limit for 500 lots is 5 ms.</summary>
    [Benchmark]
    public int QueryAllLots()
    {
        int sum = 0;
        var city = CityData.Instance;
        foreach (var lot in city.AllSlots)
            sum += city.GetDependants(lot.sceneId).Count() + (int)city.GetFirstSceneId(lot.SlotData!);
        return sum;
    }
}
