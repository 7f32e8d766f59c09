/*
 * Sells coins: the inherited Purchase awards moneyAmount as one stack, with MoneyPurchase as its
 * source.
 */
namespace Corvane;

public class MoneyPackageData : BankPackageData
{
    public int moneyAmount;

    public override BankType BankType => BankType.Money;
    public override IEnumerable<ItemStack> Rewards => [ItemStack.Money(moneyAmount)];
    public override TransactionSource TransactionSource => TransactionSource.MoneyPurchase;
}
