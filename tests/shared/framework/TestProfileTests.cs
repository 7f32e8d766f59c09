/*
 * Checks that a test profile can restore a module from a dump and move its time, even backwards.
 * Creating a Simulation makes it the current profile, which Ledger.Instance and Timestamp.Now use.
 */
namespace Corvane.Tests;

public class TestProfileTests
{
    [Fact]
    public void TestProfileCanRestoreModulesAndChangeItsTime()
    {
        var before = Profile.current;
        try
        {
            var profile = new Simulation();
            Assert.Equal((10, 2), (Ledger.Instance.coins, Ledger.Instance.v));

            var dump = profile.DumpModule<Ledger>()!;
            Ledger.Instance.coins = 0;
            profile.RestoreModule<Ledger>(dump);
            Assert.Equal(10, Ledger.Instance.coins);

            profile.AdvanceTime(Duration.Hours(-1));
            Assert.Equal(new Timestamp(1_700_000_000 - 3600), Timestamp.Now);
        }
        finally
        {
            // Later tests on this thread must not find the simulation.
            Profile.current = before;
        }
    }

    sealed class Simulation() : TestProfile(new(1_700_000_000), new() { Id = "simulation" });
}
