namespace Corvane.Modules;

// The rewards for players whose farm was converted to a newer version of its data format. Each version can have one. PlayerMap.Migration.cs converts the farm.
// v is the version of the farm. The player can still collect the rewards for the versions from migrationRewardV to v, or none if migrationRewardV is 0.
public sealed partial class PlayerMap
{
    public bool HasMigrationReward => migrationRewardV > 0;

    /// <summary>Returns the rewards that the player can still collect. Empty if there are none.</summary>
    public IEnumerable<ItemStack> GetMigrationReward() =>
        HasMigrationReward ? FindMigrationRewards(migrationRewardV, v).SelectMany(reward => reward.awards) : [];

    /// <summary>Lets the player collect the rewards for all versions after the stored one, up to the current one. Does nothing if there are none.</summary>
    /// <remarks>
    /// Called during the conversion, when v is still the stored version. New rewards replace those of an earlier conversion that the player hasn't collected.
    /// </remarks>
    void OfferMigrationReward(int currentVersion)
    {
        int firstNewVersion = v + 1;
        if (FindMigrationRewards(firstNewVersion, currentVersion).Any())
            migrationRewardV = firstNewVersion;
    }

    /// <summary>Returns the rewards for a range of versions, including both ends.</summary>
    static IEnumerable<MigrationReward> FindMigrationRewards(int first, int last) =>
        GlobalConfigs.Instance.farmMigrationRewards.Where(reward => reward.moduleVersion >= first && reward.moduleVersion <= last);

    /// <summary>Gives the player the rewards. Without any, the request does nothing.</summary>
    public sealed class ClaimMigrationReward : Request<Inventory.RewardsResponse>
    {
        protected override void Process(PlayerMap module, Inventory.RewardsResponse response)
        {
            Inventory.Instance.Award(module.GetMigrationReward(), checkStorage: false, TransactionSource.Validation);
            module.migrationRewardV = 0;
        }
    }
}
