namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>The response of requests that give rewards. Contains everything that the player received during the request.</summary>
    public class RewardsResponse : Response
    {
        public List<ItemStack>? rewards;

        public override void ResponsePreProcess() => InstanceReadonly.collectedAwards = [];

        public override void ResponsePostProcess()
        {
            rewards = InstanceReadonly.collectedAwards;
            InstanceReadonly.collectedAwards = null;
        }

        /// <summary>Whether the player received any amount of the stack's content.</summary>
        public bool HasRewardItem(ItemStack stack) =>
            (rewards ?? InstanceReadonly.collectedAwards)?.Exists(stack.EqualsType) ?? false;
    }
}
