namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>The response of requests that give rewards. Contains everything that the player received during the request.</summary>
    /// <remarks>The wallet records the rewards while the request runs. When it has run, they move to <see cref="rewards"/>.</remarks>
    public class RewardsResponse : Response
    {
        /// <summary>The received stacks, or null while the request is running.</summary>
        public List<ItemStack>? rewards;

        /// <summary>The list to which <see cref="WalletAwards"/> adds each reward. If it is null, nothing is recorded.</summary>
        /// <remarks>The wallet doesn't save this list, so <c>InstanceReadonly</c> is enough. <c>Instance</c> would mark the wallet as changed.</remarks>
        static List<ItemStack>? Recorded
        {
            get => InstanceReadonly.collectedAwards;
            set => InstanceReadonly.collectedAwards = value;
        }

        /// <summary>Starts to record.</summary>
        public override void ResponsePreProcess() => Recorded = [];

        /// <summary>Stops recording, and adds the rewards to the response.</summary>
        public override void ResponsePostProcess()
        {
            rewards = Recorded;
            Recorded = null;
        }

        /// <summary>Forgets the rewards that were recorded until now. Call this after taking them back from the player.</summary>
        public void ForgetRewards() => Recorded = [];

        /// <summary>Whether the player received the same item or currency as in the stack, in any amount. Can be called while the request runs.</summary>
        public bool HasRewardItem(ItemStack stack) => (rewards ?? Recorded)?.Exists(stack.EqualsType) ?? false;
    }
}
