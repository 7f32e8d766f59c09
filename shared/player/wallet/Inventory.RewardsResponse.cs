namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>The answer of every request that gives rewards: all that was awarded while it ran.</summary>
    public class RewardsResponse : Response
    {
        public List<ItemStack>? rewards;

        public override void ResponsePreProcess() => InstanceReadonly.collectedAwards = [];

        public override void ResponsePostProcess()
        {
            rewards = InstanceReadonly.collectedAwards;
            InstanceReadonly.collectedAwards = null;
        }

        /// <summary>Whether something of that kind was awarded, in whatever amount.</summary>
        public bool HasRewardItem(ItemStack stack) =>
            (rewards ?? InstanceReadonly.collectedAwards)?.Exists(stack.EqualsType) ?? false;
    }
}
