/*
 * Numbers the places from 0 to 27 without gaps, so an unset value reads as Main; the explicit
 * numbers keep each value fixed when entries are reordered or inserted.
 */
namespace Corvane;

/// <summary>The parts of the game to which analytics assign events.</summary>
public enum LocationType
{
    Main = 0,
    Bank = 1,
    MoneyBank = 2,
    Shop = 3,
    Blast = 4,
    Quest = 5,
    Recipe = 6,
    Barn = 7,
    Manufacture = 8,
    Farm = 9,
    City = 10,
    Orderboard = 11,
    Cargo = 12,
    Tutorial = 13,
    Story = 14,
    Tale = 15,
    Market = 16,
    Hydroplane = 17,
    Bureau = 18,
    BureauOrder = 19,
    MiniGame = 20,
    SeasonPass = 21,
    PlaneMiniGame = 22,
    Settings = 23,
    BlastMiniGame = 24,
    CoreEvent = 25,
    GoldDiggerMiniGame = 26,
    Expedition = 27,
}
