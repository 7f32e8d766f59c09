using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that reminders don't follow each other too soon.</summary>
public sealed class ReminderTimeTests : GameTests
{
    public ReminderTimeTests()
    {
        Inventory.InstanceReadonly.level = 12;
        // Stops the clock, so that the time until each reminder doesn't change.
        Game.Pass(Duration.Zero);
    }

    /// <summary>A reminder that would follow another too soon is sent later, unless it is urgent. A provider that fails affects no others.</summary>
    /// <param name="planned">The minutes after which the reminders are planned. An exclamation mark stands for an urgent one.</param>
    /// <param name="sent">The minutes after which they are sent.</param>
    [Theory]
    [InlineData("1 10 20", "5 35 65")]
    [InlineData("1 2! 10", "5 2 32")]
    [InlineData("120 0! 60", "60 120")]
    public void RemindersKeepAMinimumDistance(string planned, string sent)
    {
        using var reminders = new Reminders();
        var service = new NotificationService { elements = [new BrokenProvider(), new PlannedProvider(planned)] };
        App.ExpectErrors(service.FillSchedule);
        var scheduledMinutes = reminders.Scheduled.Split('\n').Select(line => line.Split(' ')[0]);
        Assert.Equal(sent, string.Join(' ', scheduledMinutes));
    }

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
        // The next tasks come in 30 hours.
        season.playerStartTime = Timestamp.Now + Duration.Hours(30) - season.data.longTermPackEnablePeriod;
        SeasonPass.InstanceReadonly.progress = season;

        const int EndReminder = 2;
        int[] awardReminders = [1, 4, 7];
        Assert.Equal([EndReminder, .. awardReminders], GetDaysOfSeasonReminders());

        // The player has collected the free award, and can't get the golden one.
        season.receivedAwardIndexes.Add(0);
        Assert.Equal([EndReminder], GetDaysOfSeasonReminders());
    }

    /// <summary>Returns after how many days each reminder of the season is sent, the most important first.</summary>
    static IEnumerable<int> GetDaysOfSeasonReminders() =>
        new SeasonPassNotificationProvider().Notifications().Select(reminder => (int)(reminder.time.TimeLeft.value / GameTime.DAY));

    sealed class PlannedProvider(string plan) : NotificationProvider
    {
        public override IEnumerable<NotificationInfo> Notifications() => plan.Split(' ').Select(minutes =>
        {
            var time = Timestamp.Now + Duration.Minutes(int.Parse(minutes.TrimEnd('!')));
            return new NotificationInfo((LString)minutes, time, ignoreMinimalPeriod: minutes.EndsWith('!'));
        });
    }

    sealed class BrokenProvider : NotificationProvider
    {
        public override IEnumerable<NotificationInfo> Notifications() => throw new InvalidOperationException("Its building is gone.");
    }
}
