using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the notifications that remind players of the game while it is minimised.</summary>
public sealed class ReminderTests : GameTests
{
    readonly Reminders _reminders = new();

    public ReminderTests()
    {
        // A player of level 1 would get no reminders.
        Inventory.InstanceReadonly.level = 12;
        // Stops the clock, so that the time until each reminder doesn't change.
        Game.Pass(Duration.Zero);
    }

    public override void Dispose()
    {
        _reminders.Dispose();
        base.Dispose();
    }

    /// <summary>The first reminder comes after five minutes at the earliest, and each other one at least half an hour after the previous one.</summary>
    /// <remarks>
    /// That postpones the first seven reminders. If a feature lists several with the same text, only the last one in its list is scheduled, for example one
    /// for the ships.
    /// </remarks>
    [Fact]
    public void MinimisedGameSchedulesRemindersOfAllFeatures()
    {
        GiveReasonsForReminders();
        App.Minimise();
        Assert.Equal(
            """
            5 Finished in town: Town Hall.
            35 A present has come in.
            65 Ripe: Wheat.
            95 Ready to collect: Milk.
            125 A ship is home.
            155 One plane has landed.
            185 Somebody has plucked up courage.
            240 The bread has cooled down.
            300 All planes are home.
            1440 A quiet day in Corvane.
            2880 Meylin has written you a list.
            4320 Zazoza is asleep on your chair.
            10080 All's well in town.
            """, _reminders.Scheduled);
    }

    /// <summary>The reminders are calculated in the frame in which the player minimises the game.</summary>
    [Fact]
    public void CalculationTakesLessThanAFrame()
    {
        const int millisecondsPerFrame = 16;
        GiveReasonsForReminders();
        Assert.InRange(CpuTime.Measure(NotificationService.instance!.FillSchedule), 0, millisecondsPerFrame);
        Assert.NotEqual("", _reminders.Scheduled);
    }

    [Fact]
    public void RemindersAreRemovedWhenThePlayerReturns()
    {
        App.Minimise();
        Assert.NotEqual("", _reminders.Scheduled);
        App.Restore();
        Assert.Equal("", _reminders.Scheduled);
    }

    [Fact]
    public void PlayersBelowLevel4GetNoReminders()
    {
        Inventory.InstanceReadonly.level = 3;
        App.Minimise();
        Assert.Equal("", _reminders.Scheduled);
    }

    [Fact]
    public void RestartWhileMinimisedSchedulesRemindersAgain()
    {
        App.Minimise();
        ((INotificationSender)_reminders).ClearAll();
        // The restart loads the saved profile, which doesn't contain the level from the constructor.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Assert.Contains("All's well in town.", _reminders.Scheduled);
    }

    /// <summary>Changes the profile so that many features have something to remind the player of. All times are in minutes from now.</summary>
    static void GiveReasonsForReminders()
    {
        UpgradeTownHall(minutes: 2);
        ReceivePresent();
        SowTwoFields(minutes: 40, otherMinutes: 50);
        FeedCow(minutes: 70);
        SendShips(minutes: 100, otherMinutes: 200);
        SendPlanes(minutes: 140, otherMinutes: 300);
        AttractDog(minutes: 180);
    }

    static void UpgradeTownHall(int minutes) => PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>().First().stepTime = In(minutes);

    /// <summary>Gives the player a skin that brings presents. The first one is available immediately, but its reminder comes half an hour later.</summary>
    static void ReceivePresent() =>
        SkinReward.InstanceReadonly.AddSkin(GameData.All<CitySlotSkinData>().First(skin => skin.hasReward), PlayerCity.InstanceReadonly.slots.Keys.First());

    static void SowTwoFields(int minutes, int otherMinutes)
    {
        Sow(FindHosts<RecipeHostFarm>().First(), minutes);
        Sow(FindHosts<RecipeHostFarm>().Last(), otherMinutes);

        static void Sow(RecipeHostFarm field, int minutes) =>
            (field.recipe, field.start, field.duration) = (field.data.elements[0].fileId, Timestamp.Now, Duration.Minutes(minutes));
    }

    static void FeedCow(int minutes)
    {
        var pen = FindHosts<RecipeHostAnimals>().First();
        var milk = pen.data.elements[0];
        pen.slots[0] = new() { recipe = milk.fileId, start = In(minutes) - milk.duration };
    }

    static void SendShips(int minutes, int otherMinutes) =>
        Cargoport.InstanceReadonly.ships = [new() { finishTime = In(otherMinutes) }, null, new() { finishTime = In(minutes) }];

    static void SendPlanes(int minutes, int otherMinutes) =>
        Hydroplanes.InstanceReadonly.planes = [new() { finishTime = In(otherMinutes) }, new(), new() { finishTime = In(minutes) }];

    /// <summary>Lets the dog appear on the farm after a number of minutes.</summary>
    static void AttractDog(int minutes)
    {
        var dog = FarmDog.InstanceReadonly;
        (dog.state, dog.endTime, dog.day) = (FarmDogState.DogLocked, In(minutes), 0);
    }

    static Timestamp In(int minutes) => Timestamp.Now + Duration.Minutes(minutes);

    static IEnumerable<T> FindHosts<T>() where T : RecipeHost => Recipes.InstanceReadonly.buildings.Values.OfType<T>();
}
