using Corvane.Modules;

namespace Corvane;

static class OfferAwards
{
    /// <summary>Gives what was paid for, whether the barn has room or not.</summary>
    /// <returns>True, as an answer to the store.</returns>
    public static bool Give(ItemId offer, IEnumerable<ItemStack> stacks, TransactionSource source)
    {
        Inventory.Instance.Award(stacks, checkStorage: false, new TransactionInfo(source, offer, customLocation: LocationType.Main));
        return true;
    }

    public static TransactionSource ForCurrency(CurrencyType currency) => currency switch
    {
        CurrencyType.Cash => TransactionSource.CashOfferPurchase,
        CurrencyType.Money => TransactionSource.MoneyOfferPurchase,
        _ => TransactionSource.CurrencyOfferPurchase,
    };
}
