namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Traffic =>
    [
        .. new[] { Palette.Red, Palette.Wheat, Palette.Blue }.Select((paint, i) =>
            new ModelSource($"miniCar{i + 1}", kit => kit.Car(paint)) { Movements = Cars.Driving }),
        .. new (Paint Body, Paint Stripe)[] { (Palette.White, Palette.Blue), (Palette.Teal, Palette.White), (Palette.Pink, Palette.Red) }
            .Select((paint, i) =>
                new ModelSource($"milkVan{i + 1}", kit => kit.Van(paint.Body, paint.Stripe, Cars.CowBadge)) { Movements = Cars.Driving }),
        new("schoolBus", kit => kit.Bus()) { Movements = Cars.Driving },
        new("sortingTruck", kit => kit.SortingTruck()) { Movements = Cars.Driving },
        new("vespa", kit => kit.Scooter(Palette.Wheat)) { Movements = TwoWheelers.Driving },
        new("vespaBlossom", kit => kit.Scooter(0xE97C9B)) { Movements = TwoWheelers.Driving },
        new("package", kit =>
        {
            kit.Crate(.4f);
            kit.Balloons();
        }) { Movements = DeliveryBalloons.Swaying, Picture = PictureKind.None },
        new("cityBike", kit => kit.Bicycle(Palette.Teal, TwoWheelers.Basket)) { Movements = TwoWheelers.Driving },
        new("cargoBike", kit => kit.Bicycle(Palette.Red, TwoWheelers.CargoBox)) { Movements = TwoWheelers.Driving },
        new("boat", kit => kit.Rowboat(Palette.Red)),
        new("lanternBoat", kit => kit.LanternBoat()) { Picture = PictureKind.None },
        new("ship1", kit => kit.Ship(Palette.Wood, 0xF6725A, Palette.Wheat)),
        new("ship2", kit => kit.Ship(0x8A5A3A, Palette.Blue, Palette.Red)),
        new("ship3", kit => kit.Ship(0xB5783F, 0x5FA845, Palette.White)),
        new("ship4", kit => kit.Ship(0x7A5A4A, Palette.Purple, Palette.Wheat)),
        new("shipMoonlight", kit => kit.Ship(0x4A5A8A, 0x8FA6E0, Palette.WheatLight)),
        new("shipLamplight", kit => kit.LampShip()),
        new("buoy", Harbour.Buoy) { Picture = PictureKind.None },
        new("deckCrate", Ships.DeckCrate) { Picture = PictureKind.None },
        new("deckPallet", Ships.DeckPallet) { Picture = PictureKind.None },
        new("deckCrateShut", kit => kit.Crate(Ships.CargoSize)) { Picture = PictureKind.None },
        new("hydroplane1", kit => kit.Hydroplane(Palette.Red, Palette.Wheat)) { Movements = Hydroplanes.Flying },
        new("hydroplane2", kit => kit.Hydroplane(Palette.Blue, Palette.White)) { Movements = Hydroplanes.Flying },
        new("hydroplane3", kit => kit.Hydroplane(0x5FA845, Palette.Wheat)) { Movements = Hydroplanes.Flying },
    ];
}
