using BenchmarkDotNet.Attributes;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Town;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>A coin more or less, in the started game with a town of 150 lots, whose signs all want to know. It takes 2 ms at most, and the lots allocate nothing.</summary>
[ShortRunJob, MemoryDiagnoser]
public class TownSigns
{
    const int Lots = 150;

    readonly string _folder = Directory.CreateTempSubdirectory("town").FullName;
    TestApp _app = null!;

    [GlobalSetup]
    public void Open()
    {
        Initialization.Init(_folder);
        LocalServerControllerBinding.DataFolder = _folder;
        _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(Initialization).Assembly] });
        _app.Await(Initialization.StartGame());
        var city = GameScenePlayerCity.Get()!;
        var district = city.GetDistrict(0)!;
        for (int count = city.GetSlots<CitySlotBehaviour>().Count(); count < Lots;)
            foreach (var place in district.Data.Slots)
            {
                var lot = GameScenePlayerCity.CreateEntity(place, city.Object)!;
                lot.Setup(district, place);
                _app.Await(lot.Spawn(city.Scene));
                count++;
            }
        _app.Advance(2);
    }

    [GlobalCleanup]
    public void Close()
    {
        _app.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Benchmark]
    public void WalletChange() => Inventory.InstanceReadonly.NotifyChanges();
}
