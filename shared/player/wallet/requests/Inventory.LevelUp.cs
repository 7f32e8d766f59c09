namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Raises the player's level as far as the experience allows, and gives the rewards.</summary>
    public sealed class LevelUpRequest : Request<RewardsResponse>
    {
        protected override void Process(Inventory inventory, RewardsResponse response) => inventory.LevelUpdate();
    }
}
