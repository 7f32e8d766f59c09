namespace Corvane;

/// <summary>The screens that other code can recognise, for example to advertise the season pass there. All others are <see cref="Default"/>.</summary>
public enum ScreenType
{
    Default = 0,
    Blast = 1,
    Field = 2,
    Skin = 3,
    Inventory = 4,
    InventoryUpgrade = 5,
    Orderboard = 6,
    BureauOrder = 7,
    Bank = 8,
    SeasonPass = 9,
    Manufacture = 10,
    Factory = 11,
    Cargoport = 12,
    ChestScreenHydro = 13,
    Market = 14,
    Animals = 15,
}
