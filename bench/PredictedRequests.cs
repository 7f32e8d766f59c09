using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>Measures how long the client takes to predict a player's action, with a profile of 300 KB. The limit is 1 ms, in the worst case 4 ms.</summary>
[MemoryDiagnoser]
public class PredictedRequests
{
    ClientProfile _client = null!;
    SceneId _field;
    RecipeData _crop = null!;
    Timestamp _start;
    int _moves;

    [GlobalSetup]
    public async Task Load()
    {
        _client = GrownProfile.Play(await GrownProfile.Create());
        (_field, var host) = Recipes.InstanceReadonly.buildings.First(building => building.Value is RecipeHostFarm);
        _crop = ((RecipeHostFarm)host).data.elements[0];
        _start = _client.time;
    }

    /// <summary>Changes a setting, which affects only small modules.</summary>
    [Benchmark]
    public SharedMessage ChangeSetting() => _client.Predict(new Status.UpdateSoundSettings { musicOff = true });

    /// <summary>Sows and harvests a field, the most common actions on a farm. They change the wallet, production and everything that observes them.</summary>
    [Benchmark(OperationsPerInvoke = 2)]
    public SharedMessage SowAndHarvest()
    {
        _client.SyncWithServerTime(_start, force: true, frozen: true);
        _client.Predict(new Recipes.AddRecipe { building = _field, recipe = _crop });
        _client.SyncWithServerTime(_start + Duration.Days(2), force: true, frozen: true);
        Inventory.Instance.storage = 0; // Empties the storage, which the harvests would otherwise fill.
        return _client.Predict(new Recipes.CollectRecipe { building = _field });
    }

    /// <summary>Moves a building. This changes a single number in the largest module, but the whole module is serialized and compared.</summary>
    [Benchmark]
    public SharedMessage MoveEntity() => _client.Predict(new PlayerMap.EditEntityRequest { id = _field, x = ++_moves % 50 });
}
