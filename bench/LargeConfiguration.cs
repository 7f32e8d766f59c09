using BenchmarkDotNet.Attributes;

namespace Corvane.Bench;

/// <summary>The configuration of a game with 3,000 goods: loading it takes under 300 ms, the map of all items under 200 ms.</summary>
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
        CityData.Owner!.slots = [.. GameData.All<CitySlotInstanceData>().Select(place => new Variant<CitySlotInstanceData>(place))];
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

    /// <summary>Happens at each reading of the configuration: under 20 ns and without garbage.</summary>
    [Benchmark]
    public object ResolveItem() => _wheat.ToVariant();

    /// <summary>Each place of the city asks these: under 5 ms for 500 of them.</summary>
    [Benchmark]
    public int AskAllPlaces()
    {
        int sum = 0;
        var city = CityData.Instance;
        foreach (var place in city.AllSlots)
            sum += city.GetDependants(place.sceneId).Count() + (int)city.GetFirstSceneId(place.SlotData!);
        return sum;
    }
}
