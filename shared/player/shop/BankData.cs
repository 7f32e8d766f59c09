namespace Corvane;

/// <summary>What the bank sells for real money.</summary>
public class BankData : GameItemSingleton<BankData>
{
    public CashPackageData[] cash = [];
    public MoneyPackageData[] money = [];

    /// <summary>Cash first, each as the current player's experiments make it.</summary>
    public IEnumerable<BankPackageData> Packages => GetPackages(BankType.Cash).Concat(GetPackages(BankType.Money));

    public IEnumerable<BankPackageData> GetPackages(BankType type) => type switch
    {
        BankType.Cash => cash.Select(package => package.ToVariant()),
        BankType.Money => money.Select(package => package.ToVariant()),
        _ => [],
    };
}
