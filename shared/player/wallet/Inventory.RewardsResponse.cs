namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>The response of requests that give rewards. Contains everything that the player received during the request.</summary>
    public class RewardsResponse : Response
    {
        public List<ItemStack>? rewards;

        public override void ResponsePreProcess() => ForgetRewards();

        public override void ResponsePostProcess()
        {
            rewards = InstanceReadonly.collectedAwards;
            InstanceReadonly.collectedAwards = null;
        }

        /// <summary>Forgets the rewards that were recorded until now. Call this after taking them back from the player.</summary>
        public void ForgetRewards() => InstanceReadonly.collectedAwards = [];

        /// <summary>Whether the player received the same item or currency as in the stack, in any amount.</summary>
        public bool HasRewardItem(ItemStack stack) =>
            (rewards ?? InstanceReadonly.collectedAwards)?.Exists(stack.EqualsType) ?? false;
    }
}
