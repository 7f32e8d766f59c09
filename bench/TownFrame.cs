using System.Numerics;
using BenchmarkDotNet.Attributes;
using Corvane.Modules;
using Corvane.Streets;
using Corvane.Tests;
using Corvane.Town;
using Corvane.World;
using Engine;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures the CPU time of a frame of the running game, with the camera as far away as possible. The limit is 2 ms and 1,500 draw calls.</summary>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class TownFrame
{
    const int Lots = 150, Vehicles = 60, People = 100;

    RunningGame _game = null!;

    public enum Place
    {
        /// <summary>A town and a farm with all buildings that a player can have at level 30.</summary>
        WholeTownAndFullFarm,

        /// <summary>Like <see cref="WholeTownAndFullFarm"/>, but with 150 lots in the town, 60 driving vehicles and 100 walking people.</summary>
        MadeUpTown,
    }

    [ParamsAllValues]
    public Place Where { get; set; }

    TestApp App => _game.App;

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: true);
        _game.StartWith(new BuildEverything());
        if (Where == Place.MadeUpTown)
            Crowd();
        App.Advance(20);
        WorldController.Instance!.CameraController.SetCameraSize(float.MaxValue);
        App.Advance(1);
        Console.WriteLine($"// {App.LastFrame}");
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [Benchmark]
    public void Frame() => App.Frames();

    void Crowd()
    {
        var city = GameScenePlayerCity.Get()!;
        var buildings = city.GetSlots<CityBuildingBehaviour>().Where(lot => lot.slotData.levels.Length > 0).ToArray();
        for (int i = city.GetSlots<CitySlotBehaviour>().Count(); i < Lots; i++)
        {
            var model = buildings[i % buildings.Length];
            var lot = GameScenePlayerCity.CreateEntity(model.sceneSlot, city.Object)!;
            lot.Setup(city.GetDistrict(0)!, model.sceneSlot);
            App.Await(lot.Spawn(city.Scene));
        }
        var (movables, traffic) = (GameSceneMovables.Get()!, GameSceneTraffic.Get()!);
        for (int i = 0; i < Vehicles; i++)
        {
            var car = App.Await(movables.SpawnEntity(TrafficData.Instance.cars[i % TrafficData.Instance.cars.Length]));
            car.Object.Active = false;
            traffic.MoveCar(car).Forget();
        }
        for (int i = 0; i < People; i++)
            Stroll(App.Await(movables.SpawnEntity<CharacterBehaviour>(GlobalConfigs.Instance.characters.ted))!, new(i % 10 * 2, 0, i / 10 * 2)).Forget();
    }

    /// <summary>Makes a person walk up and down the street until the scene is closed.</summary>
    static async Task Stroll(CharacterBehaviour person, Vector3 from)
    {
        while (!person.IsDestroyed)
            await person.MovePath([from, from + new Vector3(6, 0, 0), from]);
    }

    /// <summary>Gives the player all buildings of the farm and the town, and completes all tutorials.</summary>
    sealed class BuildEverything : Module<PlayerMap>.Request
    {
        protected override void Process(PlayerMap map)
        {
            foreach (var id in Enum.GetValues<TutorialId>().Skip(1))
                Tutorial.Instance.tutorials[id] = (int)TutorialState.Completed;
            GrownTown.Build(level: 30);
            GrownTown.AddUsualUpgrades(storage: 500);
            GrownTown.Arrange();
        }
    }
}
