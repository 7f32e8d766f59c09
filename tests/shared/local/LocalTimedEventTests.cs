/*
 * Checks how TLESchedulerStub assigns players to leaderboards and stores events as .tle files and
 * leaderboards as .lbd files. Create adds an event, Register puts a player with a score on one of
 * its leaderboards, and Ranks turns a leaderboard into short texts for comparison. A new stub on
 * the same folder simulates a restart. After that, events and leaderboards must be fetched again
 * by their IDs, because the objects obtained before belong to the old stub.
 */
using Corvane.Contracts;

namespace Corvane.Tests;

public sealed class LocalTimedEventTests : IDisposable
{
    /// <summary>
    /// A fixed time keeps the tests independent of the clock. Its minutes and seconds aren't zero,
    /// so a time that is rounded when it is saved would be noticed.
    /// </summary>
    static readonly DateTime Start = new(2024, 3, 15, 13, 30, 5, DateTimeKind.Utc);

    readonly string _folder = Directory.CreateTempSubdirectory("events").FullName;
    TLESchedulerStub _events;

    public LocalTimedEventTests() => _events = new(_folder);

    [Fact]
    public async Task PlayersFillLeaderboardsAndStayOnTheirs()
    {
        var race = await Create("race", basketSize: 2);
        var first = await Register(race, "A", 5);
        Assert.Same(first, await Register(race, "B", 9));
        var second = await Register(race, "C", 9);
        // A and B fill the two positions of the first leaderboard, so C opens a second one.
        Assert.NotSame(first, second);

        // The maximum size of leaderboards has grown. Registered players stay on their leaderboard, and the next new player gets the free position.
        await _events.UpdateTLE(new() { Id = "race", RatingBasketSize = 3 });
        // C stays on the second leaderboard although the first one now has a free position, which
        // D then gets.
        Assert.Same(second, await Register(race, "C", 1));
        Assert.Same(first, await Register(race, "D", 9));

        Assert.Equal(["B 9", "D 9", "A 5"], await Ranks(first));
        // Two players are ahead of A, and the rank is 2, not 3.
        Assert.Equal(2, (await first.GetPlayerRank("A"))!.Rank);
    }

    [Fact]
    public async Task EventsWithSimilarIdsKeepTheirOwnLeaderboards()
    {
        // The IDs overlap on purpose: "15" ends with "5", and "5_1" starts with it. A search for
        // leaderboards by a part of the name would mix up the events.
        var (five, fifteen) = (await Create("5"), await Create("15"));
        await Register(fifteen, "A", 1);
        var board = await Register(five, "A", 2);
        Assert.Equal([board], _events.LeaderboardForEvent("5"));
        await Create("5_1");
        await Register((await _events.GetTLEInstance("5_1"))!, "A", 3);

        await _events.DeleteTLE("5");

        // Reading the folder again shows that the files of event 5 are gone and those of the other
        // two are not.
        _events = new(_folder);
        Assert.Null(await _events.GetTLEInstance("5"));
        Assert.Empty(_events.LeaderboardForEvent("5"));
        Assert.Equal(["A 1"], await Ranks(Assert.Single(_events.LeaderboardForEvent("15"))));
        Assert.Equal(["A 3"], await Ranks(Assert.Single(_events.LeaderboardForEvent("5_1"))));
    }

    [Fact]
    public async Task EventsAndScoresSurviveARestart()
    {
        var race = await Create("race");
        // The player data contains letters outside ASCII, so a wrong encoding would show after the
        // restart.
        var board = await race.RegisterPlayer(tier: 3, new() { PlayerId = "A" }, """{ "name": "Ада" }""");
        Assert.Equal(10, await board.AddPlayerScore(new TLEPlayerScore { PlayerId = "A", Score = 10 }));
        // The result is the added amount, 15, and not the new total of 25, which is checked after
        // the restart.
        Assert.Equal(15, await board.AddPlayerScore(new TLEPlayerScore { PlayerId = "A", Score = 15 }));
        // B has never registered, so the first added score must also put B on the leaderboard. The
        // second one would overflow a long, but the total is capped at int.MaxValue.
        await board.AddPlayerScore(new TLEPlayerScore { PlayerId = "B", Score = long.MaxValue });
        await board.AddPlayerScore(new TLEPlayerScore { PlayerId = "B", Score = long.MaxValue });
        // Neither an unreadable event nor a leaderboard for which no event was created may keep
        // the others from being loaded.
        File.WriteAllText(Path.Combine(_folder, "damaged.tle"), "{");
        File.WriteAllText(Path.Combine(_folder, "stray.lbd"), """{ "Id" : "stray", "Tier" : "1", "Users" : "{}" }""");

        _events = new(_folder);

        var restored = await (await _events.GetTLEInstance("race"))!.GetProperties();
        Assert.Equal((Start, TimeSpan.FromHours(2), 20u), (restored.StartTime, restored.Duration, restored.RatingBasketSize));
        Assert.Equal([1, 2], restored.BinaryPayload!);
        board = (await _events.GetTLELeaderboard(board.Id))!;
        Assert.Equal(3u, (await board.GetLeaderboardProperties()).Tier);
        Assert.Equal([$"B {int.MaxValue}", "A 25"], await Ranks(board));
        Assert.Equal("""{ "name": "Ада" }""", System.Text.Encoding.UTF8.GetString((await board.GetPlayerRank("A"))!.BinaryPayload!));

        // Setting replaces the score: 40, not 25 + 40 = 65. The restart right after it shows that
        // the change is saved without a further call.
        await board.SetPlayerScore(new TLEPlayerScore { PlayerId = "A", Score = 40 });
        _events = new(_folder);
        board = (await _events.GetTLELeaderboard(board.Id))!;
        Assert.Equal([$"B {int.MaxValue}", "A 40"], await Ranks(board));

        await board.SetPlayerData("A", "Ada");
        _events = new(_folder);
        board = (await _events.GetTLELeaderboard(board.Id))!;
        Assert.Equal("Ada", System.Text.Encoding.UTF8.GetString((await board.GetPlayerRank("A"))!.BinaryPayload!));
    }

    [Fact]
    public async Task LockedLeaderboardIsNotSkipped()
    {
        var board = await Register(await Create("race"), "A", 5);
        _events = new(_folder);
        using (var locked = new FileStream(Path.Combine(_folder, board.Id + ".lbd"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            // Runs on another thread, because the call may block while it waits for the file.
            var reading = Task.Run(() => _events.GetTLELeaderboard(board.Id));
            await Task.Delay(150);
            // The call must still be waiting. A result of null would make the game treat the
            // leaderboard as missing.
            Assert.False(reading.IsCompleted);
            // Released before the block ends, because the reading awaited in the next line can't
            // finish earlier.
            locked.Dispose();
            Assert.Equal(["A 5"], await Ranks((await reading)!));
        }
    }

    /// <summary>
    /// The event lasts two hours. One hour before the start it is listed but not running, one hour
    /// after the start it is both, and after three hours it has ended and is neither.
    /// </summary>
    [Theory]
    [InlineData(-1, true, false)]
    [InlineData(1, true, true)]
    [InlineData(3, false, false)]
    public async Task EventsAreListedUntilTheyEnd(int hours, bool listed, bool running)
    {
        var race = await Create("race");
        Assert.Equal(listed, (await _events.GetTLEInstanceList(Start.AddHours(hours))).Contains(race));
        Assert.Equal(running, race.IsValid(Start.AddHours(hours)));
    }

    /// <summary>When the service is created, the game can't show error messages yet. So a folder that can't be used must cause an error only later.</summary>
    [Fact]
    public async Task EventServiceFailsOnlyWhenItsUnusableFolderIsNeeded()
    {
        string folder = Path.Combine(_folder, "blocked");
        // A file at the path of the folder prevents the folder from being created.
        File.WriteAllText(folder, "");
        _events = new(folder);
        await Assert.ThrowsAsync<IOException>(() => Create("race"));
        File.Delete(folder);
        // The same service must work once the obstacle is gone, so it must not remember the
        // failure.
        Assert.Same(await Create("race"), await _events.GetTLEInstance("race"));
    }

    public void Dispose() => TLESchedulerStub.ClearStorage(_folder);

    /// <summary>
    /// The duration, the default size of 20 and the payload are the values that the restart test
    /// expects to read back.
    /// </summary>
    Task<ITLEInstance> Create(string id, uint basketSize = 20) => _events.CreateOrUpdateTLE(
        new() { Id = id, StartTime = Start, Duration = TimeSpan.FromHours(2), RatingBasketSize = basketSize, BinaryPayload = [1, 2] });

    /// <summary>
    /// Registers the player and sets the score in one call. For a player who is already registered,
    /// it returns the leaderboard they are on.
    /// </summary>
    static Task<ITLELeaderboard> Register(ITLEInstance instance, string player, long score) =>
        instance.RegisterPlayer(new PlayerRegistrationRequest { PlayerScore = new() { PlayerId = player, Score = score } });

    /// <summary>
    /// Keeps the order of GetRanks, best score first, so that a comparison such as "B 9", "A 5"
    /// checks the order as well.
    /// </summary>
    static async Task<IEnumerable<string>> Ranks(ITLELeaderboard board) =>
        (await board.GetRanks()).Select(rank => $"{rank.PlayerScore!.PlayerId} {rank.PlayerScore.Score}");
}
