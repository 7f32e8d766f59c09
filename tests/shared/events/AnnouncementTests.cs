using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

[Collection(nameof(NotParallel))]
public class AnnouncementTests
{
    /// <summary>Announcing events takes long, so clients mustn't be able to cause it again and again by asking for an unknown event.</summary>
    [Fact]
    public async Task RequestsForAnUnknownEventAnnounceEventsOnlyOncePerPeriod()
    {
        var service = new EmptyService();
        TestServices.Use(FakeService.For<ITLEScheduler>(service));
        var player = await RaceSteps.CreatePlayer();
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
