using Corvane.Modules;

namespace Corvane;

static class OfferAwards
{
    /// <summary>Gives the player the contents of a purchase, even if the barn is full.</summary>
    /// <returns>Always true, which confirms the purchase.</returns>
    public static bool Give(ItemId offer, IEnumerable<ItemStack> stacks, TransactionSource source)
    {
        Inventory.Instance.Award(stacks, checkStorage: false, new TransactionInfo(source, offer, customLocation: LocationType.Main));
        return true;
    }

    public static TransactionSource GetTransactionSource(CurrencyType currency) => currency switch
    {
        CurrencyType.Cash => TransactionSource.CashOfferPurchase,
        CurrencyType.Money => TransactionSource.MoneyOfferPurchase,
        _ => TransactionSource.CurrencyOfferPurchase,
    };
}
