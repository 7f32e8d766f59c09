namespace Corvane;

/// <summary>Sells building materials for money.</summary>
public class MaterialMarketGenerator : LimitedMarketGenerator
{
    public class MaterialOffer : WeightedItem<ItemData>
    {
        public int level;

        /// <summary>The price for each money that the material is worth.</summary>
        public Range costFactor;

        public int amount;
    }

    public MaterialOffer[] materialOffers = [];

    public override MarketGeneratorType Type => MarketGeneratorType.Material;
}
