using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>The items that the player lacks to pay a cost. After a change of the inventory, create a new instance.</summary>
sealed class MissingItems(IReadOnlyList<ItemStack> cost)
{
    /// <summary>The missing amount of each item. Empty if the player has everything.</summary>
    public ItemStack[] Stacks { get; } = [.. SharedUtils.GetMissingItems(cost)];

    /// <summary>The price of the missing items in diamonds. 0 without any, <see cref="SharedUtils.NotForSale"/> if one of them has no price.</summary>
    public int Price { get; } = SharedUtils.GetMissingCashCost(cost);

    /// <summary>Whether the player can buy the items. False if nothing is missing.</summary>
    public bool AreForSale => Price is > 0 and < SharedUtils.NotForSale;

    /// <summary>Sells the items to the player. Returns false if the player doesn't buy them. Only allowed if <see cref="AreForSale"/> is true.</summary>
    public Task<bool> Buy(LocationType? location) =>
        UserGlobal.SendRequestIfEnough(Price, new Inventory.Buy { stacks = Stacks, location = location ?? LocationType.Main }, location);
}
