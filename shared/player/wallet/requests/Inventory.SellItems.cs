/*
 * Exchanges items for coins: Spend fails if the player owns too few, so Award runs only for a sale
 * that is covered.
 */
namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Sells items from the barn for coins.</summary>
    public sealed class SellItems : Request
    {
        public ItemData? item;
        public int amount;

        protected override void Process(Inventory inventory)
        {
            // Spend refuses only negative amounts, so 0 has to be stopped here.
            if (item == null || amount < 1)
                Fail("Nothing to sell");

            var info = new TransactionInfo(TransactionSource.ItemSell, item!.itemId);
            inventory.Spend(ItemStack.Item(item, amount), info);
            inventory.Award(ItemStack.Money(WalletMath.Multiply(amount, item.moneyCount)), info);
        }
    }
}
