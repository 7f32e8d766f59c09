using Corvane.Modules;

namespace Corvane;

/// <summary>What all the next steps cost that are open to the player.</summary>
public static class DeficitCalculator
{
    public static Dictionary<DeficitSourceType, ItemStackCollection> CalculateDeficit()
    {
        var deficit = new Dictionary<DeficitSourceType, ItemStackCollection>();
        foreach (var type in ReflectionInitialization.ModulesDeficitSource)
            ((IDeficitSource)Profile.current!.GetModule(type, readOnly: true)).CalculateDeficit(deficit);
        return deficit;
    }

    /// <summary>Of one thing, whatever the amount in the key.</summary>
    public static int CalculateDeficit(ItemStack key) => CalculateDeficit().Values.Sum(stacks => stacks[key]);

    /// <summary>The player lacks enough money to be offered some.</summary>
    public static bool CheckDeficit(MoneyDeficitPackagesPromoData promo)
    {
        int missing = CalculateDeficit(ItemStackCurrency.Money) - Inventory.InstanceReadonly.money;
        return promo.MoneyDeficitRate * missing >= GetPackageMinCurrencyAmount(promo, CurrencyType.Money);
    }

    /// <summary>The highest integer when no package has the currency.</summary>
    public static int GetPackageMinCurrencyAmount(MoneyDeficitPackagesPromoData promo, CurrencyType currency) =>
        promo.packages.Where(package => package.currencyType == currency).Select(package => package.currencyAmount).DefaultIfEmpty(int.MaxValue).Min();
}
