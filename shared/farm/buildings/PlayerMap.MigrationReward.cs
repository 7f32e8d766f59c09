namespace Corvane.Modules;

// The reward for players whose farm was converted. Each version that has changed farms can have one.
public sealed partial class PlayerMap
{
    public bool HasMigrationReward => migrationRewardV > 0;

    /// <summary>Returns the rewards that the player can still collect. Empty if there are none.</summary>
    public IEnumerable<ItemStack> GetMigrationReward() => !HasMigrationReward
        ? []
        : GlobalConfigs.Instance!.farmMigrationRewards
            .Where(reward => reward.moduleVersion >= migrationRewardV && reward.moduleVersion <= v)
            .SelectMany(reward => reward.awards);

    /// <summary>Lets the player collect the rewards for all versions after the stored one, up to the current one. Does nothing if there are none.</summary>
    void OfferMigrationReward(int currentVersion)
    {
        if (GlobalConfigs.Instance!.farmMigrationRewards.Any(reward => reward.moduleVersion > v && reward.moduleVersion <= currentVersion))
            migrationRewardV = v + 1;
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
