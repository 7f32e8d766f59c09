namespace Corvane.Modules;

// Rewards for players whose farm an update has converted to a newer version of its data, for example because the map has changed. Each version can have one.
// Two numbers are stored: v, the version of the farm, and migrationRewardV, the first version whose reward the player can still collect (0 if there is none).
// For example, an update converts a farm from version 1 to 3. Then v is 3 and migrationRewardV is 2, and the player gets the rewards for versions 2 and 3.
public sealed partial class PlayerMap
{
    public bool HasMigrationReward => migrationRewardV > 0;

    /// <summary>Returns the rewards that the player can still collect. Empty if there are none.</summary>
    public IEnumerable<ItemStack> GetMigrationReward() =>
        HasMigrationReward ? FindMigrationRewards(migrationRewardV, v).SelectMany(reward => reward.awards) : [];

    /// <summary>Lets the player collect the rewards for all versions after the stored one, up to the current one. Does nothing if there are none.</summary>
    /// <remarks>
    /// Called during the conversion in PlayerMap.Migration.cs, when v is still the stored version. New rewards replace those of an earlier conversion that
    /// the player hasn't collected.
    /// </remarks>
    /// <param name="currentVersion">The version to which the farm is converted.</param>
    void OfferMigrationReward(int currentVersion)
    {
        int firstNewVersion = v + 1;
        if (FindMigrationRewards(firstNewVersion, currentVersion).Any())
            migrationRewardV = firstNewVersion;
    }

    /// <summary>Returns the rewards for a range of versions, including both ends.</summary>
    static IEnumerable<MigrationReward> FindMigrationRewards(int first, int last) =>
        GlobalConfigs.Instance.farmMigrationRewards.Where(reward => reward.moduleVersion >= first && reward.moduleVersion <= last);

    /// <summary>Gives the player the rewards from <see cref="GetMigrationReward"/>. Without any, the request does nothing.</summary>
    public sealed class ClaimMigrationReward : Request<Inventory.RewardsResponse>
    {
        protected override void Process(PlayerMap module, Inventory.RewardsResponse response)
        {
            Inventory.Instance.Award(module.GetMigrationReward(), checkStorage: false, TransactionSource.Validation);
            module.migrationRewardV = 0;
        }
    }
}
