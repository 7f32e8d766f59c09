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

        /// <summary>Whether the player received the same item or currency as in the stack, in any amount.</summary>
        public bool HasRewardItem(ItemStack stack) =>
            (rewards ?? InstanceReadonly.collectedAwards)?.Exists(stack.EqualsType) ?? false;
    }
}
