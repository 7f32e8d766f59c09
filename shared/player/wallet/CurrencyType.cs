namespace Corvane;

/// <summary>The currencies in the wallet. The value is the currency's index in the saved array.</summary>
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
