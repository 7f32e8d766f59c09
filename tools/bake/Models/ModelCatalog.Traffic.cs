/*
 * Pairs the names of moving things and their cargo with builders, for `All` to collect. Numbered
 * variants call the same builder with other colours, so a change to `Car`, `Van`, `Ship` or
 * `Hydroplane` affects the whole group. Movements are baked against the parts that a builder
 * creates, so the two must be changed together; cars, vans, the bus and the sorting truck share
 * `Cars.Driving`. Boats, ships, the buoy and the deck cargo set no movements here.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>Vehicles, boats, ships and planes with their cargo, and the buoy that is shown while a ship or plane is away.</summary>
    static IEnumerable<ModelSource> Traffic =>
    [
        // For each "miniCar" and "milkVan" in the streets, the game chooses one of the numbered models at random.
        new("miniCar1", kit => kit.Car(Palette.Red)) { Movements = Cars.Driving },
        new("miniCar2", kit => kit.Car(Palette.Wheat)) { Movements = Cars.Driving },
        new("miniCar3", kit => kit.Car(Palette.Blue)) { Movements = Cars.Driving },
        new("milkVan1", kit => kit.Van(Palette.White, stripe: Palette.Blue, Cars.CowBadge)) { Movements = Cars.Driving },
        new("milkVan2", kit => kit.Van(Palette.Teal, stripe: Palette.White, Cars.CowBadge)) { Movements = Cars.Driving },
        new("milkVan3", kit => kit.Van(Palette.Pink, stripe: Palette.Red, Cars.CowBadge)) { Movements = Cars.Driving },
        new("schoolBus", kit => kit.Bus()) { Movements = Cars.Driving },
        new("sortingTruck", kit => kit.SortingTruck()) { Movements = Cars.Driving },
        new("vespa", kit => kit.Scooter(Palette.Wheat)) { Movements = TwoWheelers.Driving },
        new("vespaBlossom", kit => kit.Scooter(0xE97C9B)) { Movements = TwoWheelers.Driving },
        new("package", kit =>
        {
            // Both calls work on the same kit, so the crate and its balloons become one model with
            // one set of movements. `Balloons` isn't told the crate's size, so if .4 changes,
            // check that the two still fit together. `deckCrateShut` uses the same `Crate` method
            // with the cargo size, which means that a change inside that method alters both
            // models.
            kit.Crate(.4f);
            kit.Balloons();
        }) { Movements = DeliveryBalloons.Swaying, Picture = PictureKind.None },
        new("cityBike", kit => kit.Bicycle(Palette.Teal, TwoWheelers.Basket)) { Movements = TwoWheelers.Driving },
        new("cargoBike", kit => kit.Bicycle(Palette.Red, TwoWheelers.CargoBox)) { Movements = TwoWheelers.Driving },
        new("boat", kit => kit.Rowboat(Palette.Red)),
        new("lanternBoat", kit => kit.LanternBoat()) { Picture = PictureKind.None },
        new("ship1", kit => kit.Ship(hull: Palette.Wood, stripes: 0xF6725A, flag: Palette.Wheat)),
        new("ship2", kit => kit.Ship(hull: 0x8A5A3A, stripes: Palette.Blue, flag: Palette.Red)),
        new("ship3", kit => kit.Ship(hull: 0xB5783F, stripes: 0x5FA845, flag: Palette.White)),
        new("ship4", kit => kit.Ship(hull: 0x7A5A4A, stripes: Palette.Purple, flag: Palette.Wheat)),
        new("shipMoonlight", kit => kit.Ship(hull: 0x4A5A8A, stripes: 0x8FA6E0, flag: Palette.WheatLight)),
        new("shipLamplight", kit => kit.LampShip()),
        new("buoy", Harbour.Buoy) { Picture = PictureKind.None },
        new("deckCrate", Ships.DeckCrate) { Picture = PictureKind.None },
        new("deckPallet", Ships.DeckPallet) { Picture = PictureKind.None },
        new("deckCrateShut", kit => kit.Crate(Ships.CargoSize)) { Picture = PictureKind.None },
        new("hydroplane1", kit => kit.Hydroplane(Palette.Red, wings: Palette.Wheat)) { Movements = Hydroplanes.Flying },
        new("hydroplane2", kit => kit.Hydroplane(Palette.Blue, wings: Palette.White)) { Movements = Hydroplanes.Flying },
        new("hydroplane3", kit => kit.Hydroplane(0x5FA845, wings: Palette.Wheat)) { Movements = Hydroplanes.Flying },
    ];
}
