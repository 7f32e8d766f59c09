using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>
/// Plays the town weeks of three months, with five visits a day. Restarts, reconnects, a wrong clock and a long absence must not
/// change what the player gets.
/// </summary>
public class ThreeMonthsTests
{
    static readonly CoreEventPromoData Week = ContentFiles.Get<CoreEventPromoData>("townWeek");

    /// <summary>The hours of the day at which the player visits the game.</summary>
    static readonly int[] Visits = [8, 12, 16, 19, 22];

    /// <summary>The time from the start of a town week to the start of the next one.</summary>
    static readonly Duration Interval = Duration.Days(28);

    static readonly int LastDay = Week.dayData.Length - 1;

    const TransactionSource Daily = TransactionSource.CoreEventProgressRewardDaily;
    const TransactionSource Weekly = TransactionSource.CoreEventProgressRewardWeekly;

    readonly IncomeCounter _counter = new();
    SimulatedPlayer _player = null!;

    /// <summary>The start of the current town week or, between two weeks, of the last one.</summary>
    Timestamp _start;

    public ThreeMonthsTests() => TestServices.Use<IStatisticEventReceiver>(_counter);

    static CoreEventPromoProgress? Running => (CoreEventPromoProgress?)Promotions.InstanceReadonly.progress[Week];

    /// <param name="level">The player's level, which stays the same.</param>
    /// <param name="barn">The barn's capacity, as players usually have it on that level.</param>
    /// <param name="worth">The expected average value of one week's awards, in coins.</param>
    [Theory]
    [InlineData(9, 180, 4200)]
    [InlineData(15, 215, 6700)]
    [InlineData(25, 630, 5400)]
    [InlineData(40, 1480, 7500)]
    public async Task TownWeekGivesEachAwardOnceDespiteInterruptions(int level, int barn, int worth)
    {
        await CreatePlayer(level, barn);

        await PlayWeek(RestartAtNight);
        await PlayWeek(ReconnectAtNight);
        await PlayWeek(LeaveForAYearOnTheLastDay);

        // The range is wide, because a week's awards depend on the orders that the player happens to get.
        double average = _counter.Income(Daily, Weekly) / 3;
        Assert.InRange(average, worth * 0.5, worth * 1.5);
    }

    async Task CreatePlayer(int level, int barn)
    {
        _counter.Level = level;
        // The date is fixed, so that every run of the test has the same result.
        _player = await SimulatedPlayer.Start(time: Timestamp.FromDateTime(new(2030, 1, 1)), grows: false);
        await _player.Game.Play(new TestRequests.BuildFullTown { level = level, storage = barn });
        await GrownPlayer.StartTrade(_player.Game);
        _start = _player.Game.Ask(() => Week.NearestSchedule.startTime);
    }

    Task RestartAtNight(int day, Timestamp night) => Restart(night);

    /// <summary>Reconnects the client. On the last evening, the player also plays once with a wrong clock, which is two weeks ahead.</summary>
    async Task ReconnectAtNight(int day, Timestamp night)
    {
        await _player.Game.RunOnServer(new Status.ValidateModules { validateList = [nameof(Promotions)], reconnecting = true });
        if (day == LastDay)
        {
            await Visit(night + Duration.Days(14));
            await Restart(night);
        }
    }

    async Task LeaveForAYearOnTheLastDay(int day, Timestamp night)
    {
        if (day == LastDay)
            await Restart(night + Duration.Days(365));
    }

    /// <summary>Plays the next town week, from half a day before its start until after its end. Checks that each award was given once.</summary>
    /// <param name="evening">Called at the end of each day, with the number of the day (from 0) and the time.</param>
    async Task PlayWeek(Func<int, Timestamp, Task> evening)
    {
        var now = _player.Game.Ask(() => Timestamp.Now);
        while (_start - Duration.Days(1) < now)
            _start += Interval;
        int givenBefore = CountGivenAwards();

        // The player can already join the week, but actions don't count yet.
        await Visit(_start - Duration.Hours(12));
        Assert.Equal(0, _player.Game.Ask(() => Running!.globalProgress.points));

        int earned = 0;
        for (int day = 0; day <= LastDay; day++)
        {
            var midnight = _start + Duration.Days(day);
            foreach (int hour in Visits)
                await Visit(midnight + Duration.Hours(hour));
            earned = _player.Game.Ask(CountEarnedAwards);
            await evening(day, midnight + Duration.Hours(23));
        }
        await VisitAfterEnd();

        Assert.Null(_player.Game.Ask(() => Running));
        Assert.InRange(earned, 1, CountAllAwards());
        Assert.Equal(earned, CountGivenAwards() - givenBefore);
    }

    Task Visit(Timestamp time)
    {
        _player.Game.MoveTo(time);
        return _player.Visit(Duration.Minutes(10));
    }

    /// <summary>Visits the game once after the end of the week, which gives the last awards.</summary>
    Task VisitAfterEnd()
    {
        var end = _start + Duration.Days(Week.dayData.Length);
        if (_player.Game.Ask(() => Timestamp.Now) < end)
            _player.Game.MoveTo(end);
        return _player.Visit(Duration.Minutes(1));
    }

    /// <summary>Starts the game again with its saved profile.</summary>
    async Task Restart(Timestamp time) => _player = await SimulatedPlayer.Start(_player.Game.Stored, time, grows: false);

    int CountGivenAwards() => _counter.Entries(Daily) + _counter.Entries(Weekly);

    /// <summary>Returns the number of awards that the player has earned so far in the running week.</summary>
    static int CountEarnedAwards()
    {
        int daily = Running!.articleProgresses.Sum(article => CountAwards(Week.dayData[article.Key].Awards, article.Value.awardIndex));
        return daily + CountAwards(Week.GlobalAwards, Running.globalProgress.awardIndex);
    }

    /// <summary>Returns the number of awards in a whole week.</summary>
    static int CountAllAwards() =>
        Week.dayData.Sum(day => CountAwards(day.Awards, day.Awards.Length)) + CountAwards(Week.GlobalAwards, Week.GlobalAwards.Length);

    static int CountAwards(CoreEventPromoData.CoreEventAwardsData[] steps, int reached) => steps.Take(reached).Sum(step => step.awards.Length);
}
