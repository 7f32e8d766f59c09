using BenchmarkDotNet.Attributes;
using Corvane.Modules;
using Corvane.Town;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures how long the signs of a town with 150 lots take to react to a change of the wallet. The limit is 2 ms.</summary>
/// <remarks>The lots must not allocate memory for this.</remarks>
[ShortRunJob, MemoryDiagnoser]
public class TownSigns
{
    const int Lots = 150;

    RunningGame _game = null!;

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: false);
        var city = GameScenePlayerCity.Get()!;
        var district = city.GetDistrict(0)!;
        for (int count = city.GetSlots<CitySlotBehaviour>().Count(); count < Lots;)
            foreach (var slotData in district.Data.Slots)
            {
                var lot = GameScenePlayerCity.CreateEntity(slotData, city.Object)!;
                lot.Setup(district, slotData);
                App.Await(lot.Spawn(city.Scene));
                count++;
            }
        App.Advance(2);
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark]
    public void WalletChange() => Inventory.InstanceReadonly.NotifyChanges();
}
