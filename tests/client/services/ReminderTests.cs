using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the notifications that remind players of the game while it is minimised.</summary>
public sealed class ReminderTests : GameTests
{
    readonly Reminders _reminders = new();

    public ReminderTests()
    {
        Inventory.InstanceReadonly.level = 12;
        // Stops the clock, so that the time until each reminder doesn't change.
        Game.Pass(Duration.Zero);
    }

    public override void Dispose()
    {
        _reminders.Dispose();
        base.Dispose();
    }

    [Fact]
    public void MinimisedGameSchedulesRemindersOfAllFeatures()
    {
        var (field, other) = (FindHosts<RecipeHostFarm>().First(), FindHosts<RecipeHostFarm>().Last());
        foreach (var (host, minutes) in ((RecipeHostFarm, int)[])[(field, 40), (other, 50)])
            (host.recipe, host.start, host.duration) = (host.data.elements[0].fileId, Timestamp.Now, Duration.Minutes(minutes));
        var pen = FindHosts<RecipeHostAnimals>().First();
        pen.slots[0] = new() { recipe = pen.data.elements[0].fileId, start = In(70) - pen.data.elements[0].duration };
        SkinReward.InstanceReadonly.AddSkin(GameData.All<CitySlotSkinData>().First(look => look.hasReward), PlayerCity.InstanceReadonly.slots.Keys.First());
        Cargoport.InstanceReadonly.ships = [new() { finishTime = In(200) }, null, new() { finishTime = In(100) }];
        Hydroplanes.InstanceReadonly.planes = [new() { finishTime = In(300) }, new(), new() { finishTime = In(140) }];
        var dog = FarmDog.InstanceReadonly;
        (dog.state, dog.endTime, dog.day) = (FarmDogState.DogLocked, In(180), 0);
        PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>().First().stepTime = In(2);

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
        // Scheduling all reminders must not take longer than one frame.
        Assert.InRange(CpuTime.Measure(NotificationService.instance!.FillSchedule), 0, 16);
        App.Restore();
        Assert.Equal("", _reminders.Scheduled);

        Inventory.InstanceReadonly.level = 3;
        App.Minimise();
        Assert.Equal("", _reminders.Scheduled);
    }

    [Fact]
    public void RestartWhileMinimisedSchedulesRemindersAgain()
    {
        App.Minimise();
        ((INotificationSender)_reminders).ClearAll();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Assert.Contains("All's well in town.", _reminders.Scheduled);
    }

    /// <summary>A reminder that would follow another too soon is sent later. Urgent ones, marked with !, keep their time. All numbers are minutes.</summary>
    /// <param name="planned">The times for which the reminders are planned.</param>
    /// <param name="sent">The times at which they are sent.</param>
    [Theory]
    [InlineData("1 10 20", "5 35 65")]
    [InlineData("1 2! 10", "5 2 32")]
    [InlineData("120 0! 60", "60 120")]
    public void RemindersKeepAMinimumDistance(string planned, string sent)
    {
        var service = new NotificationService { elements = [new BrokenProvider(), new PlannedProvider(planned)] };
        App.ExpectErrors(service.FillSchedule);
        Assert.Equal(sent, string.Join(' ', _reminders.Scheduled.Split('\n').Select(line => line.Split(' ')[0])));
    }

    [Theory]
    [InlineData("A ship is home. Eric nodded.", "A ship is home.", "Eric nodded.")]
    [InlineData("Good news!\nThe mill stands. At last.", "Good news!", "The mill stands. At last.")]
    [InlineData("one two three four five six seven eight nine", "one two three", "four five six seven eight nine")]
    [InlineData("Hello!", "Hello!", "")]
    public void ReminderHasATitleAndAText(string reminder, string title, string text) =>
        Assert.Equal([title, text], NotificationService.GetMessageParts((LString)reminder));

    /// <summary>The season ends in five days. No reminder announces new tasks, since it would be too close to the reminder about the season's end.</summary>
    [Fact]
    public void SeasonRemindsOncePerDay()
    {
        var season = new SeasonPassProgress(GameData.All<SeasonPassData>().First())
        {
            lastCompletedStage = 0,
            endTime = Timestamp.Now + Duration.Days(5),
            activeLongTermPacks = 1
        };
        season.playerStartTime = Timestamp.Now + Duration.Hours(30) - season.data.longTermPackEnablePeriod;
        SeasonPass.InstanceReadonly.progress = season;
        Assert.Equal("2 1 4 7", Plan());

        // The player has collected the free award, and can't get the golden one. Only the reminder about the end of the season is left.
        season.receivedAwardIndexes.Add(0);
        Assert.Equal("2", Plan());

        static string Plan() =>
            string.Join(' ', new SeasonPassNotificationProvider().Notifications().Select(reminder => reminder.time.TimeLeft.value / GameTime.DAY));
    }

    static Timestamp In(int minutes) => Timestamp.Now + Duration.Minutes(minutes);

    static IEnumerable<T> FindHosts<T>() where T : RecipeHost => Recipes.InstanceReadonly.buildings.Values.OfType<T>();

    sealed class PlannedProvider(string plan) : NotificationProvider
    {
        public override IEnumerable<NotificationInfo> Notifications() =>
            plan.Split(' ').Select(minutes =>
                new NotificationInfo((LString)minutes, In(int.Parse(minutes.TrimEnd('!'))), ignoreMinimalPeriod: minutes.EndsWith('!')));
    }

    sealed class BrokenProvider : NotificationProvider
    {
        public override IEnumerable<NotificationInfo> Notifications() => throw new InvalidOperationException("Its building is gone.");
    }
}
