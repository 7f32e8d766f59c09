using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks when the server announces events: it tells the service for leaderboards which events take place in the next days.</summary>
[Collection(nameof(NotParallel))]
public class AnnouncementTests
{
    /// <summary>Announcing events takes long, so clients mustn't be able to cause it again and again by asking for an unknown event.</summary>
    [Fact]
    public async Task RequestsForAnUnknownEventAnnounceEventsOnlyOncePerPeriod()
    {
        var period = Duration.Days(10);
        var service = new EmptyService();
        TestServices.Use(FakeService.For<ITLEScheduler>(service));
        var player = await RaceSteps.CreatePlayer();
        Assert.True(await AskForNothing() > 0);
        Assert.Equal(0, await AskForNothing());
        player.Wait(period);
        Assert.True(await AskForNothing() > 0);

        // The clock is set back to a time before the last announcement, which therefore doesn't count any more.
        player.Wait(-Duration.Days(1));
        Assert.True(await AskForNothing() > 0);

        // Asks for an unknown event, and returns how many events the server has announced because of that.
        async Task<int> AskForNothing()
        {
            int before = service.Announced;
            Assert.Equal("TLE nothing not found", (await player.Refused(new TLE.GetTLEEvent { eventId = "nothing" })).Message);
            return service.Announced - before;
        }
    }

    /// <summary>A service that knows no events, and counts the announced ones. Its methods are those of <see cref="ITLEScheduler"/>.</summary>
    sealed class EmptyService
    {
        public int Announced { get; private set; }

        public Task<ITLEInstance?> GetTLEInstance(string id) => Task.FromResult<ITLEInstance?>(null);

        public Task<ITLEInstance> CreateOrUpdateTLE(TLEInstanceProperties properties)
        {
            Announced++;
            return Task.FromResult<ITLEInstance>(null!);
        }
    }
}
