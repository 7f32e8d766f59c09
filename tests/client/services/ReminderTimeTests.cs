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

    /// <summary>The first reminder comes after five minutes at the earliest, and each other one at least half an hour after the previous one.</summary>
    /// <remarks>Urgent reminders aren't postponed. Those whose time has already come are left out.</remarks>
    /// <param name="planned">The minutes after which the reminders are planned. An exclamation mark stands for an urgent one.</param>
    /// <param name="sent">The minutes after which they are sent.</param>
    [Theory]
    [InlineData("1 10 20", "5 35 65")]
    [InlineData("1 2! 10", "5 2 32")]
    [InlineData("120 0! 60", "60 120")]
    public void RemindersKeepAMinimumDistance(string planned, string sent) => Assert.Equal(sent, GetSentMinutes(new PlannedProvider(planned)));

    [Fact]
    public void FailingProviderAffectsNoOthers()
    {
        string sent = "";
        App.ExpectErrors(() => sent = GetSentMinutes(new BrokenProvider(), new PlannedProvider("60")));
        Assert.Equal("60", sent);
    }

    /// <summary>The season ends in five days. The player hears of that three days before, and of a waiting award after one, four and seven days.</summary>
    /// <remarks>New tasks come in 30 hours. No reminder announces them, because there are already reminders less than a day before and after them.</remarks>
    [Fact]
    public void SeasonRemindsAtMostOncePerDay()
    {
        const int endReminder = 5 - 3;
        int[] awardReminders = [1, 4, 7];
        var season = StartSeason(timeLeft: Duration.Days(5), timeToNewTasks: Duration.Hours(30));
        Assert.Equal([endReminder, .. awardReminders], GetDaysOfSeasonReminders());

        // The player has collected the free award, and can't get the golden one.
        season.receivedAwardIndexes.Add(0);
        Assert.Equal([endReminder], GetDaysOfSeasonReminders());
    }

    /// <summary>Returns after how many minutes the service sends the reminders of these providers, separated by spaces.</summary>
    static string GetSentMinutes(params NotificationProvider[] providers)
    {
        using var reminders = new Reminders();
        new NotificationService { elements = [.. providers] }.FillSchedule();
        return string.Join(' ', reminders.Scheduled.Split('\n').Select(line => line.Split(' ')[0]));
    }

    /// <summary>Starts a season in which the player has completed only the first stage, and hasn't collected its awards.</summary>
    static SeasonPassProgress StartSeason(Duration timeLeft, Duration timeToNewTasks)
    {
        var season = new SeasonPassProgress(GameData.All<SeasonPassData>().First())
        {
            lastCompletedStage = 0,
            endTime = Timestamp.Now + timeLeft,
            // The second pack of tasks becomes available one period after the player's start.
            activeLongTermPacks = 1
        };
        season.playerStartTime = Timestamp.Now + timeToNewTasks - season.data.longTermPackEnablePeriod;
        SeasonPass.InstanceReadonly.progress = season;
        return season;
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
