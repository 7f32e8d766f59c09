namespace Corvane;

/// <summary>The kinds of resources that a player can own, as analytics events name them.</summary>
public enum ResourceType
{
    Cash = 0,
    Money = 1,
    Experience = 2,
    StoryPoints = 3,
    Item = 4,
    SpecialItem = 5,
    Chest = 6,
    BlastMoves = 7,
    Avatar = 8,
    Ticket = 9,
    BlastEnergy = 10,
    FarmDecor = 11,
    CitySlotSkin = 12,
    EventHP = 13,
    BlastExpendable = 14,
    ExpeditionEnergy = 15,
    ExpeditionPowerItem = 16,
    ExpeditionCommonItem = 17,
}
