/*
 * Checks the shared core: loading of content records, its life cycle, the version text and the
 * actions run at each initialization. Records go in through LoadConfigs, which starts them, sorts
 * them and replaces the earlier set only if it succeeds. Players can be served only after
 * InitContext and before Dispose. Item is a minimal record that notes whether its Init was called
 * and can fail in it.
 */
namespace Corvane.Tests;

public class SharedLogicCoreTests
{
    [Fact]
    public async Task RecordsAreSortedByIdAndVariantsAreLeftOut()
    {
        var core = new SharedLogicCore("");
        var variant = new Item(9) { variant = new() { abtestId = 1 } };
        var broken = new Item(3) { Fails = true };

        // Of these seven entries, four remain. The null, the record with id 0 and the variant with
        // id 9 are left out, while the broken record stays, and its failure doesn't keep the
        // others from starting.
        await core.LoadConfigs([new Item(5), broken, null, new Item(0), variant, new Item(-1), new Item(0x5EAF8E73)], "a", false);

        Assert.Equal([-1, 3, 5, 0x5EAF8E73], core.AllConfigs.Select(item => (int)item.itemId));
        Assert.All(core.AllConfigs, item => Assert.True(((Item)item).Started));
        // No record was loaded with this id, but the lookup must find one nevertheless.
        Assert.NotNull(core.GetGameItem(0x2161AFEF));
        Assert.Null(core.GetGameItem(9));
    }

    [Fact]
    public async Task RecordsWithTheSameIdAreRefusedAndTheOldOnesStay()
    {
        var core = new SharedLogicCore("");
        await core.LoadConfigs([new Item(5)], "a", false);
        await Assert.ThrowsAsync<ArgumentException>(() => core.LoadConfigs([new Item(6), new Item(6)], "b", false));
        // The second set is refused as a whole, so both the records and the hash are still those
        // of the first.
        Assert.Equal((5, "a"), ((int)core.AllConfigs.Single().itemId, core.ConfigHash));
    }

    [Fact]
    public async Task PlayersAreAcceptedOnlyBetweenInitializationAndDisposal()
    {
        var core = new SharedLogicCore("");
        var profile = new ProfileData { Id = "player", Data = new() };
        var early = await Assert.ThrowsAsync<SharedLogicException>(() => core.GetPlayerContext(profile, null));
        Assert.Equal(ErrorType.NotReady, early.errorType);

        await core.InitContext();
        Assert.Equal("player", await (await core.GetPlayerContext(profile, null)).GetId());

        core.Dispose();
        await Assert.ThrowsAsync<ObjectDisposedException>(() => core.GetPlayerContext(profile, null));
    }

    [Theory]
    [InlineData(true, false, "1.4-17", "ww")]
    [InlineData(false, false, "1.4-17-dev", "ww")]
    [InlineData(true, true, "1.4-17-cn", "cn")]
    public void VersionTextShowsReleaseAndRegion(bool release, bool china, string text, string region)
    {
        // The branch name "main" doesn't appear in the text. Only a build that isn't a release
        // gets "-dev", and the China build gets "-cn".
        var version = new SharedLogicVersion("1.4", "main", 17, release, china);
        Assert.Equal((text, region), (version.ToString(), version.WorldRegion));
    }

    /// <summary>The first registered action fails, and the second registers a third. All three must run, and again at the next initialization.</summary>
    [Fact]
    public void EachInitializationRunsAllRegisteredActions()
    {
        var done = new List<string>();
        var log = TestLog.Capture();
        SharedInitialization.OnEachInitialization(() => throw new InvalidOperationException("No luck"));
        SharedInitialization.OnEachInitialization(() =>
        {
            done.Add("prices");
            // Registers the third action only in the first run, when the list holds just "prices".
            // Otherwise each initialization would add another "weather".
            if (done.Count == 1)
                SharedInitialization.OnEachInitialization(() => done.Add("weather"));
        });
        Assert.Empty(done);

        SharedInitialization.DispatchInitializationEvent();
        Assert.Equal(["prices", "weather"], done);
        SharedInitialization.DispatchInitializationEvent();
        Assert.Equal(["prices", "weather", "prices", "weather"], done);
        // The failing action stays registered, so its message is logged once for each of the two
        // initializations.
        Assert.Equal(["No luck", "No luck"], log);
    }

    sealed class Item : GameItemBase
    {
        public Item(int id) => itemId = (ItemId)id;

        public bool Fails { get; init; }
        public bool Started { get; private set; }

        public override void Init()
        {
            base.Init();
            // Set before the failure, so that the test can see that Init was called on a broken
            // record too.
            Started = true;
            if (Fails)
                throw new InvalidDataException();
        }
    }
}
