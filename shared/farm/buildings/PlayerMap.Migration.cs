using MongoDB.Bson;

namespace Corvane.Modules;

// Updates farms from older versions. Players receive a reward to make up for the changes.
public sealed partial class PlayerMap
{
    /// <summary>The minimum <see cref="MigrationReward.moduleVersion"/> of the rewards that the player can still collect. 0 if there are none.</summary>
    public int migrationRewardV { get; internal set; }

    public bool HasMigrationReward => migrationRewardV > 0;

    public IEnumerable<ItemStack> GetMigrationReward() => !HasMigrationReward
        ? []
        : GlobalConfigs.Instance!.farmMigrationRewards
            .Where(reward => reward.moduleVersion >= migrationRewardV && reward.moduleVersion <= v)
            .SelectMany(reward => reward.awards);

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (GlobalConfigs.Instance!.farmMigrationRewards.Any(reward => reward.moduleVersion <= version && reward.moduleVersion > v))
            migrationRewardV = v + 1;
        if (v <= 0)
            new FarmLayout(this, Scene).Rearrange();
        if (v < 2)
            foreach (var (key, entity) in objects)
                if (entity is PlayerBuilding { BuildInProgress: true } building)
                    building.buildDuration = objects.GetPerInstanceData(key)?.buildDuration ?? Duration.Zero;
        if (v <= 2)
            Roads.Instance.SetRoads(Scene.startRoads);
    }

    public sealed class ClaimMigrationReward : Request<Inventory.RewardsResponse>
    {
        protected override void Process(PlayerMap module, Inventory.RewardsResponse response)
        {
            Inventory.Instance.Award(module.GetMigrationReward(), checkStorage: false, TransactionSource.Validation);
            module.migrationRewardV = 0;
        }
    }
}
