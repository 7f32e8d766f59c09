using MongoDB.Bson;

namespace Corvane.Modules;

// Converts farms of older versions when they are loaded. PlayerMap.MigrationReward.cs gives the player a reward for these changes.
public sealed partial class PlayerMap
{
    /// <summary>The version from which on the player can still collect each <see cref="MigrationReward"/>. 0 if there is none.</summary>
    public int migrationRewardV { get; internal set; }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // During the conversion, v is still the version of the stored farm.
        OfferMigrationReward(version);
        if (v < 1)
            MakeRoomForRoads();
        if (v < 2)
            AddBuildDurations();
        if (v < 3)
            AddStartRoads();
    }

    /// <summary>Moves objects away from the land's own roads, which farms of version 0 didn't have.</summary>
    void MakeRoomForRoads() => new FarmLayout(this, Scene).Rearrange();

    /// <summary>Stores the duration of each running construction, which older farms don't contain.</summary>
    void AddBuildDurations()
    {
        foreach (var (id, entity) in objects)
            if (entity is PlayerBuilding { BuildInProgress: true } building)
                building.buildDuration = objects.GetPerInstanceData(id)?.buildDuration ?? Duration.Zero;
    }

    /// <summary>Adds the roads with which new farms start. They replace the player's own roads in the same cells.</summary>
    static void AddStartRoads() => Roads.Instance.SetRoads(Scene.startRoads);
}
