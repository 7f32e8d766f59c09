namespace Corvane;

/// <summary>What the bank sells for real money.</summary>
public class BankData : GameItemSingleton<BankData>
{
    public CashPackageData[] cash = [];
    public MoneyPackageData[] money = [];
}
