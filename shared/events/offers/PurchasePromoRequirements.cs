using Corvane.Modules;

namespace Corvane;

/// <summary>The conditions that a player must meet to get an offer.</summary>
public class PurchasePromoRequirements : IHasPrerequisites
{
    public DefaultValueRequirement[] levels = [];
    public CurrencyRequirement[] currencyRequirements = [];
    public PayingRequirement paying;
    public PromoStateRequirement[] promoRequirements = [];

    /// <summary>Conditions for the number of buildings in the town that the player may build or upgrade now. Their cost doesn't matter.</summary>
    public DefaultValueRequirement[] unbuildedCityBuildsRequirements = [];

    /// <summary>Conditions for the number of different objects that the player may buy in the farm's shop now. Their price doesn't matter.</summary>
    public DefaultValueRequirement[] unbuildedFarmRequirements = [];

    /// <summary>The minimum time since the player's first start of the game.</summary>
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

        /// <summary>Returns the requirement if it is unmet, otherwise null. Always null for currencies other than diamonds and coins.</summary>
        public Requirement? GetRequirement() => currencyType switch
        {
            CurrencyType.Money => Requirement.Money(amount, requirementType),
            CurrencyType.Cash => Requirement.Cash(amount, requirementType),
            _ => null,
        };
    }
}

/// <summary>Whether an offer is meant only for players who have paid before, or only for those who haven't.</summary>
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
