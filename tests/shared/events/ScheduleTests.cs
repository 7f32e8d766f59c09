/*
 * Checks the arithmetic of repeating event schedules: which run belongs to a time, which runs fall
 * into a period, how run ids are built, and which records are valid. Most tests use one small
 * record with times in plain seconds, so that the expected values can be worked out by hand.
 * Methods that take no time read the current one from a test profile, which is set before they are
 * called and cleared after each test. The last test edits a whole schedule and checks that its id
 * counter survives saving.
 */
namespace Corvane.Tests;

public sealed class ScheduleTests : IDisposable
{
    static readonly ItemId Item = TestEvents.Race.itemId;

    /// <summary>An event that runs three times for 100 seconds, starting at the seconds 1000, 1300 and 1600.</summary>
    static readonly ScheduleRecordData Record = new()
    {
        id = (ScheduleRecordId)3,
        eventId = Item,
        startTime = new(1000),
        duration = new(100),
        repeatPeriod = new(300),
        repeatCount = 3,
    };

    readonly Clock _clock = new();

    /// <summary>
    /// The index changes only when a run starts, while the current schedule moves on as soon as a
    /// run ends. At 1100 the first run is over, so the next start is 1300, but the index stays 0
    /// until then, as (1299 - 1000) / 300 rounds down to 0. Once the last run has ended at 1700,
    /// the index stays 2 and the start is 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1000, false)]
    [InlineData(1000, 0, 1000, true)]
    [InlineData(1099, 0, 1000, true)]
    [InlineData(1100, 0, 1300, false)]
    [InlineData(1299, 0, 1300, false)]
    [InlineData(1300, 1, 1300, true)]
    [InlineData(1699, 2, 1600, true)]
    [InlineData(1700, 2, 0, false)]
    public void NextRunIsTheCurrentOneBetweenTwoRuns(int now, int index, int start, bool active)
    {
        _clock.Set(now);
        Assert.Equal(index, Record.GetScheduleIndex(new(now)));
        Assert.Equal(start, Record.GetCurrentSchedule().startTime.value);
        Assert.Equal(active, Record.IsActive(new(now)));
    }

    /// <summary>
    /// From 1150, the run of 1000 is included although it ended at 1100, but from 1700, when the
    /// last run is over, nothing is returned. A limit of 0 means no limit.
    /// </summary>
    [Theory]
    [InlineData(1150, 1350, 0, "1000 1300")]
    [InlineData(1150, 1350, 1, "1000")]
    [InlineData(0, 5000, 0, "1000 1300 1600")]
    [InlineData(1700, 5000, 0, "")]
    public void RunsOfAPeriodIncludeTheLastOneBeforeIt(int from, int to, ushort limit, string starts) =>
        Assert.Equal(starts, string.Join(' ', Record.GetSchedules(new(from), new(to), limit).Select(run => run.startTime.value)));

    /// <summary>Checks that the times of runs are still exact after many years, and never exceed the range of timestamps.</summary>
    [Fact]
    public void RunsInManyYearsStayExact()
    {
        var daily = new ScheduleRecordData
        {
            id = (ScheduleRecordId)1,
            startTime = new(1_700_000_000),
            duration = Duration.Hours(1),
            repeatPeriod = Duration.Days(1),
            repeatCount = ScheduleRecordData.MaxRepeatCount,
        };
        for (int day = 1; day < 5000; day += 499)
        {
            var start = daily.startTime + Duration.Days(day);
            // One second before a start still belongs to the run of the day before.
            Assert.Equal((day - 1, day), (daily.GetScheduleIndex(start - new Duration(1)), daily.GetScheduleIndex(start)));
        }
        // The maximum number of daily runs would last for more than a century, so the end is
        // capped at the largest timestamp.
        Assert.True(daily.EndTime.IsMaximum);
        _clock.Set(1_700_000_001);
        Assert.True(daily.GetCurrentSchedule().IsActive);
    }

    [Fact]
    public void RunIdContainsRecordAndIndex()
    {
        var run = Record.GetSchedule(2);
        // The index takes the lower 16 bits of the id and the record the bits above: 3 * 65536 + 2
        // = 196610.
        Assert.Equal((3 * 65536 + 2, Record.id, 2), ((int)run.id, run.RecordId, run.Index));
        Assert.Equal((-1, 65535), ((int)ScheduleId.Forever.ToRecordId(), ScheduleId.Forever.ToIndex()));
        // The first group is the item id in hexadecimal, 42 being 2a, followed by month and day,
        // then the year. The hour leaves no trace.
        Assert.Equal("0000002a-0315-2024-0000-000000000000", ScheduleExtensions.ToScheduleGuid((ItemId)42, Timestamp.FromDateTime(new(2024, 3, 15, 23, 0, 0))));
        Assert.Equal("", ScheduleInfo.None.ToGuid(Item));
    }

    /// <summary>
    /// A period of 0 means that the event doesn't repeat, so its count isn't checked. A period
    /// equal to the duration is accepted, as with 9 and 9.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, 0, 0, "Select EventId")]
    [InlineData(1, 0, 1, 0, 0, "Set Start Time")]
    [InlineData(1, 1, 0, 0, 0, "Set Duration")]
    [InlineData(1, 1, 9, 8, 2, "Repeat Period should be greater than Duration")]
    [InlineData(1, 1, 9, 9, 1, "Repeat Count should be greater than 1")]
    [InlineData(1, 1, 9, 9, 65536, "Repeat Count should not be greater than 65535")]
    [InlineData(1, 1, 9, 9, 65535, null)]
    [InlineData(1, 1, 9, 0, 0, null)]
    public void InvalidScheduleRecordsAreExplained(int item, int start, int duration, int period, int count, string? complaint) =>
        Assert.Equal(complaint, ScheduleRecordData.Validate((ItemId)item, new(start), new(duration), new(period), count));

    [Fact]
    public void ScheduleRecordsCanBeAddedEditedAndRemoved()
    {
        _clock.Set(1_700_000_000);
        var schedule = new ScheduleGlobalData();
        var first = schedule.AddRecord(Item, new(500), new(10), Duration.Zero, 0);
        var week = schedule.AddRecord(TestEvents.Week.itemId, Timestamp.Now, new(10), Duration.Zero, 0);
        Assert.Equal(Duration.Days(7), week.duration); // One day for each of the event's articles.
        Assert.Equal(new Timestamp(500), schedule.StartTime);

        Assert.Same(first, schedule.EditRecord(first.id, Item, new(600), new(20), Duration.Zero, 0));
        // The edited record ended at second 620, long before the current time, while the week has
        // only just started and stays.
        Assert.Equal([first.id], schedule.RemovePassedRecords());
        Assert.Null(schedule.GetRecords(Item));
        Assert.False(schedule.RemoveRecord(first.id));
        Assert.Null(schedule.EditRecord(first.id, Item, new(1), new(1), Duration.Zero, 0));

        // The id of a deleted record is never reused, even after the schedule has been saved and loaded.
        schedule.RemoveRecord(week.id);
        schedule = Serialization.Deserialize<ScheduleGlobalData>(Serialization.Serialize(schedule))!;
        schedule.Init();
        Assert.Equal((ScheduleRecordId)3, schedule.AddRecord(Item, new(1), new(1), Duration.Zero, 0).id);
    }

    public void Dispose() => _clock.Dispose();

    /// <summary>A profile whose current time the test sets.</summary>
    sealed class Clock() : TestProfile(Timestamp.Now, new() { Id = "clock", Data = new() }), IDisposable
    {
        // AdvanceTime takes a difference, which is negative when the test goes back to an earlier
        // time.
        public void Set(int now) => AdvanceTime(new Timestamp(now) - time);

        public void Dispose() => current = null;
    }
}
