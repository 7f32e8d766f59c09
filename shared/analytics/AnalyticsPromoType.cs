namespace Corvane;

/// <summary>The kinds of offers that analytics distinguish.</summary>
public enum AnalyticsPromoType
{
    Undefined = 0,
    Cash = 1,
    Money = 2,
    Special = 3,
    SeasonPass = 4,
    Materials = 5,
}
