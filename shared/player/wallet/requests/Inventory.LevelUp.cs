namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Takes the levels that the player's experience is enough for.</summary>
    public sealed class LevelUpRequest : Request<RewardsResponse>
    {
        protected override void Process(Inventory inventory, RewardsResponse response) => inventory.LevelUpdate();
    }
}
