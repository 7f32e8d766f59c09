using Corvane.Spending;

namespace Corvane.Gui.Spending;

public sealed partial class NotEnoughResourcesPopup
{
    /// <summary>The items that the player needs.</summary>
    /// <param name="withInventory">Whether to subtract what the player already has. If false, the whole amounts are missing.</param>
    /// <param name="location">Where the player is, for analytics.</param>
    /// <param name="timeout">The time from which the player no longer needs the items. By default, there is none.</param>
    public sealed class Data(IEnumerable<ItemStack> stacks, bool withInventory, LocationType? location = null, Timestamp timeout = default)
    {
        readonly List<INeedItemResource> _resources = [.. stacks.Where(stack => stack.exists)
            .Select(stack => withInventory ? new NeedItemWithInventoryResource(stack) : new DefaultNeedItemResource(stack))];

        public LocationType? location { get; } = location;
        public Timestamp timeout { get; } = timeout;

        /// <summary>The time at which the popup closes: just before the timeout, so that no purchase arrives too late. Null if there is no timeout.</summary>
        public Timestamp? ClosingTime => timeout.IsNull ? null : timeout - Duration.Seconds(2);

        /// <summary>All items of which the player doesn't have enough yet.</summary>
        public IEnumerable<INeedItemResource> Resources => _resources.Where(resource => resource.Missing > 0);

        public IEnumerable<ItemStack> MissingStacks => Resources.Select(resource => resource.MissingStack);

        /// <summary>The price of all missing items, in diamonds. <see cref="SharedUtils.NotForSale"/> if one of them has no price.</summary>
        public int Price => SharedUtils.GetCashCost(MissingStacks);

        /// <summary>The first item that the player needs, even if it isn't missing. The texts of the popup are about this item.</summary>
        public ItemStack FirstStack => _resources.Count > 0 ? _resources[0].Stack : ItemStack.None;

        /// <summary>Returns whether the player needs only one item, of this type. Coins or diamonds on their own aren't sold by the popup.</summary>
        public bool IsOnce(StackType type) => _resources.Count == 1 && FirstStack.stackType == type;

        /// <summary>Buys all missing items for diamonds. As soon as the request is sent, they aren't missing any more.</summary>
        /// <returns>False if the player doesn't have enough diamonds.</returns>
        public async Task<bool> Buy(int cash)
        {
            var request = new Inventory.Buy { stacks = [.. MissingStacks], location = location ?? LocationType.Main };
            MarkAllBought(true);
            bool isBought = false;
            using var end = new Finally(() => MarkAllBought(isBought));
            isBought = await UserGlobal.SendRequestIfEnough(cash, request, location, needConfirm: false);
            return isBought;
        }

        /// <summary>Sets whether all items count as bought, and so aren't missing any more.</summary>
        public void MarkAllBought(bool bought) => _resources.ForEach(resource => resource.Bought = bought);
    }
}
