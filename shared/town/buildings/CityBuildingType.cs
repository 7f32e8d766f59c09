namespace Corvane;

/// <summary>The function of a building in the town. The client uses it to choose the building's class.</summary>
public enum CityBuildingType
{
    Default = 0,
    House = 1,
    School = 2,
    CoffeeShop = 3,
    CityHall = 4,
    Orderboard = 5,
    Port = 6,
    Academy = 7,
    GarbageTruck = 8,
    Market = 9,
    Hydroplan = 10,
    ArchitectureBureau = 11,
    BureauDesk = 12,
    FarmDoghouse = 13,
    FarmHouse = 14,
    FarmBarn = 15,
}
