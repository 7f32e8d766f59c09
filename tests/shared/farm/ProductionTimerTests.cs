/*
 * Starts production in the buildings that can start, then measures that reading the timers of all
 * the player's buildings allocates nothing.
 */
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Tests;

public class ProductionTimerTests
{
    /// <summary>The client reads the timers of growing crops and fruit once a second.</summary>
    [Fact]
    public async Task ReadingProductionTimersAllocatesNoMemory()
    {
        var player = await GrownPlayer.Create();
        long allocated = player.Ask(() =>
        {
            // The array is made before the measurement, so that neither copying the buildings nor
            // starting their recipes counts towards the allocated memory.
            var hosts = Recipes.InstanceReadonly.buildings.Values.ToArray();
            foreach (var host in hosts.Where(host => host.CanStart))
                host.AddRecipe(host.data.elements[0].fileId, host.FindFreeSlot());
            return Allocations.Measure(() => ReadTimers(hosts));
        });
        Assert.Equal(0, allocated);

        static void ReadTimers(RecipeHost[] hosts)
        {
            foreach (var host in hosts)
                Assert.True(host.FinishTime.IsActive && !host.Finished && !host.IsEmpty);
        }
    }
}
