/*
 * Collects the bundles that SpecialMarketGenerator refers to as its offers.
 */
namespace Corvane;

public class MarketSpecialOffersData : GameItemContainer<MarketSpecialOfferData>;
