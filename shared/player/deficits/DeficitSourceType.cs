namespace Corvane;

/// <summary>The kinds of purchases that <see cref="DeficitCalculator"/> tells apart.</summary>
public enum DeficitSourceType
{
    LockBuildings = 0,
    Hydroplanes = 1,
    Ships = 2,
    Animals = 3,
    Houses = 4,
    Infrastructure = 5,
    Slots = 6,
    Productions = 7,
}
