using Corvane.Modules;

namespace Corvane;

/// <summary>Adds up the prices of what the player could buy next. <see cref="DeficitSourceType"/> lists the kinds of purchases that count.</summary>
public static class DeficitCalculator
{
    public static Dictionary<DeficitSourceType, ItemStackCollection> CalculateDeficit()
    {
        var deficit = new Dictionary<DeficitSourceType, ItemStackCollection>();
        foreach (var type in ReflectionInitialization.ModulesDeficitSource)
            ((IDeficitSource)Profile.current!.GetModule(type, readOnly: true)).CalculateDeficit(deficit);
        return deficit;
    }

    /// <summary>Returns how much of one item or currency the player's next purchases need.</summary>
    /// <remarks>What the player already has isn't subtracted. The amount of <paramref name="key"/> is ignored.</remarks>
    public static int CalculateDeficit(ItemStack key) => CalculateDeficit().Values.Sum(stacks => stacks[key]);

    /// <summary>Returns whether the offer suits the player's needs.</summary>
    /// <remarks>
    /// Its smallest package must not provide more than <see cref="MoneyDeficitPackagesPromoData.moneyDeficitPercentage"/> percent of the coins that the player
    /// lacks for the next purchases.
    /// </remarks>
    public static bool CheckDeficit(MoneyDeficitPackagesPromoData promo)
    {
        int missing = CalculateDeficit(ItemStackCurrency.Money) - Inventory.InstanceReadonly.money;
        return promo.MoneyDeficitRate * missing >= GetPackageMinCurrencyAmount(promo, CurrencyType.Money);
    }

    /// <summary>Returns the smallest amount of the currency in a package of the offer, or <see cref="int.MaxValue"/> if there is none.</summary>
    public static int GetPackageMinCurrencyAmount(MoneyDeficitPackagesPromoData promo, CurrencyType currency) =>
        promo.packages.Where(package => package.currencyType == currency).Select(package => package.currencyAmount).DefaultIfEmpty(int.MaxValue).Min();
}
