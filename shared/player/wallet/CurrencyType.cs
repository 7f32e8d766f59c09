namespace Corvane;

/// <summary>The currencies of the wallet; the number is the currency's place in the stored array.</summary>
public enum CurrencyType
{
    None = -1,
    Cash = 0,
    Money = 1,
    BlastEnergy = 2,
    StoryPoints = 3,
    EventHP = 4,
    ExpeditionEnergy = 5,
}
