using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Adds a finished building to the farm in the profile, without a price. It appears in the scene after the next restart.</summary>
public sealed class BuildOnFarm : Module<PlayerMap>.Request
{
    public PlayerEntityData? building;

    /// <summary>The corner of the building with the smallest coordinates, in farm cells.</summary>
    public int x, y;

    protected override void Process(PlayerMap map) => map.Spawn(building!, x, y, flip: false, spawnBuilt: true);
}
