/*
 * Sells diamonds: the inherited Purchase awards the single stack in Rewards, with CashPurchase as
 * its source.
 */
namespace Corvane;

public class CashPackageData : BankPackageData
{
    public int cashAmount;

    public override BankType BankType => BankType.Cash;
    public override IEnumerable<ItemStack> Rewards => [ItemStack.Cash(cashAmount)];
    public override TransactionSource TransactionSource => TransactionSource.CashPurchase;
}
