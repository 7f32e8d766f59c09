using Corvane.Modules;

namespace Corvane;

/// <summary>Generates offers that sell building materials for coins. Materials with a higher weight are chosen more often.</summary>
public class MaterialMarketGenerator : LimitedMarketGenerator
{
    public class MaterialOffer : WeightedItem<ItemData>, IHasPrerequisites
    {
        public int level;

        /// <summary>The range of the price, as a factor of the material's value.</summary>
        public Range costFactor;

        /// <summary>How many units of the material one offer sells.</summary>
        public int amount;

        public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
    }

    public MaterialOffer[] materialOffers = [];

    public override MarketGeneratorType Type => MarketGeneratorType.Material;

    protected override MarketOffer? GetOffer(MarketGenerationContext context)
    {
        var candidates = materialOffers.Where(offer => offer.level <= Inventory.InstanceReadonly.level).ToArray();
        if (candidates.Length == 0)
            return null;
        var material = candidates.SelectElement()!;
        return MakeOffer(material.item, material.amount, material.costFactor);
    }
}
