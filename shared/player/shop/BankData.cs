namespace Corvane;

/// <summary>The packages of diamonds and coins that players can buy for real money.</summary>
public class BankData : GameItemSingleton<BankData>
{
    public CashPackageData[] cash = [];
    public MoneyPackageData[] money = [];

    /// <summary>All packages, diamonds first, with the changes of the current player's experiments.</summary>
    public IEnumerable<BankPackageData> Packages => GetPackages(BankType.Cash).Concat(GetPackages(BankType.Money));

    public IEnumerable<BankPackageData> GetPackages(BankType type) => type switch
    {
        BankType.Cash => cash.Select(package => package.ToVariant()),
        BankType.Money => money.Select(package => package.ToVariant()),
        _ => [],
    };
}
