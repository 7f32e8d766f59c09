using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>What one tap costs the client's main thread with a profile of 300 KB: under 1 ms, at worst 4 ms.</summary>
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

    /// <summary>Small modules only.</summary>
    [Benchmark]
    public SharedMessage ChangeSetting() => _client.Predict(new Status.UpdateSoundSettings { musicOff = true });

    /// <summary>The usual taps of a farm: they change the wallet, the production and whoever watches them.</summary>
    [Benchmark(OperationsPerInvoke = 2)]
    public SharedMessage SowAndHarvest()
    {
        _client.SyncWithServerTime(_start, force: true, frozen: true);
        _client.Predict(new Recipes.AddRecipe { building = _field, recipe = _crop });
        _client.SyncWithServerTime(_start + Duration.Days(2), force: true, frozen: true);
        Inventory.Instance.storage = 0; // The harvest is never eaten.
        return _client.Predict(new Recipes.CollectRecipe { building = _field });
    }

    /// <summary>The largest module changes by one number, and all of it is written and compared.</summary>
    [Benchmark]
    public SharedMessage MoveEntity() => _client.Predict(new PlayerMap.EditEntityRequest { id = _field, x = ++_moves % 50 });
}
