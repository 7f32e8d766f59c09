namespace Corvane.Client.Tests;

/// <summary>Tests the town's traffic by simulating an hour of it.</summary>
public sealed class TrafficTests : GameTests
{
    static GameSceneTraffic Traffic => GameSceneTraffic.Get()!;
    static GameSceneDelivery Delivery => GameSceneDelivery.Get()!;

    public override void Dispose()
    {
        GameSceneTraffic.Chance = Random.Shared;
        base.Dispose();
    }

    /// <summary>The scooter delivers every minute. No vehicle may hit another one, leave the street or wait forever.</summary>
    /// <param name="seed">Determines the vehicles and their destinations. With 20002, two cars once collided on a crossroads.</param>
    [Theory]
    [InlineData(20002)]
    public void TrafficRunsForAnHourWithoutAccidentsOrJams(int seed)
    {
        LoadVehicles();
        GameSceneTraffic.Chance = new(seed);
        BuildTown();
        // Towns usually get bicycles together with decorations.
        Traffic.AddBicycle();
        Traffic.AddBicycle();
        App.Advance(2);
        ObservedVehicle[] vehicles = [.. Traffic.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray()
            .Select(vehicle => new ObservedVehicle(vehicle))];
        Assert.InRange(vehicles.Length, 14, 20);
        Assert.Contains(vehicles, vehicle => vehicle.Behaviour.data == TrafficData.Instance.bus);

        var scooter = new ObservedVehicle(Delivery.Vespa!);
        float secondsOfContact = 0;
        for (int minute = 0; minute < 60; minute++)
        {
            StartMinute();
            DeliverTo(house: minute);
            secondsOfContact += ObserveForAMinute(vehicles, scooter);
            Assert.Equal(DeliveryState.Waiting, Delivery.DeliveryState);
        }
        // The game removes vehicles that are in the scooter's path. The scooter may still touch some of them for a moment.
        Assert.InRange(secondsOfContact, 0, 12);
        Assert.All(vehicles, vehicle =>
            Assert.True(vehicle.Distance > 500, $"{vehicle.Behaviour.Object.Name} has driven only {vehicle.Distance} world units."));
    }

    /// <summary>Loads the models of all vehicles and their riders. Otherwise, vehicles would appear later on a busy machine.</summary>
    void LoadVehicles()
    {
        var traffic = TrafficData.Instance;
        IEnumerable<string> names = ["citizen", .. traffic.cars.Concat(traffic.bicycles).Append(traffic.bus!).Select(vehicle => vehicle.view.guid)];
        foreach (string name in names)
        {
            // Many models have several variants, such as "citizen1" and "citizen2".
            string[] variants = [.. Enumerable.Range(1, 9).Select(number => name + number).Where(Engine.App.Assets.Has)];
            foreach (string model in variants.DefaultIfEmpty(name))
                App.Await(Engine.App.Assets.LoadAsync<Model>(model));
        }
    }

    /// <summary>Unlocks all districts, each of which has its own vehicles, and builds a school, which has a bus.</summary>
    void BuildTown() => Game.RestartLater(Duration.Minutes(1), build: city =>
    {
        city.lastDistrict = CityData.Instance.districts.Length - 1;
        var school = GameData.All<CityBuildingInstanceData>().Single(lot => lot.name == "harbourSchool").sceneId;
        city.slots[school] = PlayerCitySlotCollection.CreateSlot(school, out _);
        ((PlayerCitySlotBuilding)city.slots[school]!).level = 1;
    });

    /// <summary>Moves the game's clock on by a minute. The traffic follows the app's clock, which runs four times faster here, to save frames.</summary>
    void StartMinute()
    {
        // The traffic stands still until the server has answered, which can take several frames.
        Engine.App.Clock.Scale = 0;
        Game.GoTo(GameTime.time + Duration.Minutes(1));
        Engine.App.Clock.Scale = 4;
    }

    /// <summary>Sends the scooter to one of the houses. It must be back before the next minute starts.</summary>
    static void DeliverTo(int house)
    {
        CityBuildingBehaviour[] houses = [.. GameScenePlayerCity.Get()!.GetSlots<CityBuildingBehaviour>()
            .Where(building => building.slotData.buildingType == CityBuildingType.House)];
        Delivery.DeliverTo(houses[house % houses.Length], Timestamp.Now + Duration.Seconds(50)).Forget();
    }

    /// <summary>Checks all vehicles in each frame of a minute, and returns how long the scooter touches any of them, in seconds.</summary>
    float ObserveForAMinute(ObservedVehicle[] vehicles, ObservedVehicle scooter)
    {
        var streets = CityBuilder.GetBuilder()!;
        float secondsOfContact = 0;
        double end = Engine.App.Clock.ScaledNow + 60;
        while (Engine.App.Clock.ScaledNow < end)
        {
            App.Frames();
            foreach (var vehicle in vehicles)
            {
                vehicle.Update();
                vehicle.AssertIsntStuck();
                vehicle.AssertHitsNone(vehicles);
                vehicle.AssertIsOnTheStreet(streets);
            }
            if (vehicles.Any(vehicle => vehicle.Touches(scooter)))
                secondsOfContact += Engine.App.Clock.Delta;
        }
        return secondsOfContact;
    }
}
