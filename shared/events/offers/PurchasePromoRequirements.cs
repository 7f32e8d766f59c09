using Corvane.Modules;

namespace Corvane;

/// <summary>Who gets an offer.</summary>
public class PurchasePromoRequirements : IHasPrerequisites
{
    public DefaultValueRequirement[] levels = [];
    public CurrencyRequirement[] currencyRequirements = [];
    public PayingRequirement paying;
    public PromoStateRequirement[] promoRequirements = [];

    /// <summary>City buildings that could be built now.</summary>
    public DefaultValueRequirement[] unbuildedCityBuildsRequirements = [];

    /// <summary>Buildings that the farm's shop would sell now.</summary>
    public DefaultValueRequirement[] unbuildedFarmRequirements = [];

    /// <summary>The player has played for so long.</summary>
    public Duration profileCreationDurationRequirement;

    public Requirement? GetRequirement()
    {
        Requirement? missing = null;
        foreach (var level in levels)
            missing += Requirement.Level(level.value, level.requirementType);
        foreach (var currency in currencyRequirements)
            missing += currency.GetRequirement();
        missing += paying.GetRequirement();
        foreach (var promo in promoRequirements)
            missing += Requirement.PromoState(promo);
        foreach (var buildings in unbuildedCityBuildsRequirements)
            missing += Requirement.UnbuildedCityBuilds(buildings.value, buildings.requirementType);
        foreach (var buildings in unbuildedFarmRequirements)
            missing += Requirement.UnbuildedFarms(buildings.value, buildings.requirementType);
        if (!profileCreationDurationRequirement.IsZero)
            missing += Requirement.Time(Status.InstanceReadonly.installTime + profileCreationDurationRequirement);
        return missing;
    }

    public class DefaultValueRequirement
    {
        public int value;
        public CompareType requirementType;
    }

    public class CurrencyRequirement : IHasPrerequisites
    {
        public int amount;
        public CurrencyType currencyType;
        public CompareType requirementType;

        /// <summary>Only cash and money can be asked for.</summary>
        public Requirement? GetRequirement() => currencyType switch
        {
            CurrencyType.Money => Requirement.Money(amount, requirementType),
            CurrencyType.Cash => Requirement.Cash(amount, requirementType),
            _ => null,
        };
    }
}

/// <summary>Whether the player has ever paid.</summary>
public enum PayingRequirement
{
    None = 0,
    Paying = 1,
    NotPaying = 2,
}

static class PayingRequirementExtensions
{
    public static Requirement? GetRequirement(this PayingRequirement paying) => paying switch
    {
        PayingRequirement.Paying => Requirement.Paying(),
        PayingRequirement.NotPaying => Requirement.NotPaying(),
        _ => null,
    };
}
