using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>
/// Plays the town weeks of three months, with five visits a day. Restarts, reconnects, a wrong clock and a long absence must not
/// change what the player gets.
/// </summary>
public class ThreeMonthsTests
{
    static readonly CoreEventPromoData Week = ContentFiles.Get<CoreEventPromoData>("townWeek");
    static readonly int[] Visits = [8, 12, 16, 19, 22];

    const TransactionSource Daily = TransactionSource.CoreEventProgressRewardDaily;
    const TransactionSource Weekly = TransactionSource.CoreEventProgressRewardWeekly;

    readonly IncomeCounter _counter = new();
    SimulatedPlayer _player = null!;
    Timestamp _start;

    public ThreeMonthsTests() => TestServices.Use<IStatisticEventReceiver>(_counter);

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

        // The game is restarted every night.
        await PlayWeek(evening: async (_, night) => _player = await SimulatedPlayer.Start(_player.Game.Stored, night, grows: false));

        // The client reconnects every night. On the last evening, the player also plays once with a wrong clock, which is two weeks ahead.
        await PlayWeek(evening: async (day, night) =>
        {
            await _player.Game.RunOnServer(new Status.ValidateModules { validateList = [nameof(Promotions)], reconnecting = true });
            if (day < 6)
                return;
            await Visit(night + Duration.Days(14));
            _player = await SimulatedPlayer.Start(_player.Game.Stored, night, grows: false);
        });

        // The player leaves on the last day and returns after a year.
        await PlayWeek(evening: async (day, night) =>
        {
            if (day == 6)
                _player = await SimulatedPlayer.Start(_player.Game.Stored, night + Duration.Days(365), grows: false);
        });

        // The range is wide, because a week's awards depend on the orders that the player happens to get.
        Assert.InRange(_counter.Income(Daily, Weekly) / 3, worth * 0.5, worth * 1.5);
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

    /// <summary>Plays the next town week, from half a day before its start until after its end. Checks that each award was given once.</summary>
    /// <param name="evening">Called at the end of each day, with the number of the day (from 0) and the time.</param>
    async Task PlayWeek(Func<int, Timestamp, Task> evening)
    {
        var now = _player.Game.Ask(() => Timestamp.Now);
        while (_start - Duration.Days(1) < now)
            _start += Duration.Days(28);
        int paid = Paid();
        await Visit(_start - Duration.Hours(12));
        Assert.Equal(0, _player.Game.Ask(() => Running!.globalProgress.points));

        int reached = 0;
        for (int day = 0; day < Week.dayData.Length; day++)
        {
            foreach (int hour in Visits)
                await Visit(_start + Duration.Days(day) + Duration.Hours(hour));
            reached = _player.Game.Ask(CountReached);
            await evening(day, _start + Duration.Days(day) + Duration.Hours(23));
        }
        if (_player.Game.Ask(() => Timestamp.Now) < _start + Duration.Days(7))
            _player.Game.MoveTo(_start + Duration.Days(7));
        await _player.Visit(Duration.Minutes(1));

        Assert.Null(_player.Game.Ask(() => Running));
        Assert.InRange(reached, 1, 47);
        Assert.Equal(reached, Paid() - paid);
    }

    Task Visit(Timestamp time)
    {
        _player.Game.MoveTo(time);
        return _player.Visit(Duration.Minutes(10));
    }

    int Paid() => _counter.Entries(Daily) + _counter.Entries(Weekly);

    static CoreEventPromoProgress? Running => (CoreEventPromoProgress?)Promotions.InstanceReadonly.progress[Week];

    /// <summary>Returns the number of awards that the player has earned so far in the running week.</summary>
    static int CountReached() => Running!.articleProgresses.Sum(article => Count(Week.dayData[article.Key].Awards, article.Value))
        + Count(Week.GlobalAwards, Running.globalProgress);

    static int Count(CoreEventPromoData.CoreEventAwardsData[] steps, ArticleProgress progress) =>
        steps.Take(progress.awardIndex).Sum(step => step.awards.Length);
}
