using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

[Collection(nameof(Alone))]
public class AnnouncementTests
{
    /// <summary>Announcing events takes long, and any client can cause it by asking for an event that doesn't exist.</summary>
    [Fact]
    public async Task EventsAreAnnouncedAnewOnlyWhenTheClockHasLeftTheDaysThatWere()
    {
        var service = new EmptyService();
        TestServices.Use(StandIn.For<ITLEScheduler>(service));
        var player = await RaceTests.CreatePlayer();
        Assert.True(await AskForNothing() > 0);
        Assert.Equal(0, await AskForNothing());
        player.Wait(Duration.Days(10));
        Assert.True(await AskForNothing() > 0);
        player.Wait(-Duration.Days(1));
        Assert.True(await AskForNothing() > 0);

        async Task<int> AskForNothing()
        {
            int before = service.Announced;
            Assert.Equal("TLE nothing not found", (await player.Refused(new TLE.GetTLEEvent { eventId = "nothing" })).Message);
            return service.Announced - before;
        }
    }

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
