namespace Corvane.Tests;

/// <summary>
/// Checks <see cref="ProfileScope"/>, which makes a profile the current one while the server runs a request. A thread can serve several players, so it
/// must never continue with the wrong profile.
/// </summary>
public class ProfileScopeTests
{
    /// <summary>The request reads the balance of a richer player, and raises the player's own balance to it.</summary>
    [Fact]
    public async Task RequestThatReadsAnotherProfileContinuesWithItsOwn()
    {
        var (rich, poor) = (await ProfilePair.Start(), await ProfilePair.Start());
        await rich.RunOnServer(new Ledger.SlowDeposit { amount = 1000 });
        byte[] richBefore = rich.Stored;
        Ledger.Compare.Other.Value = rich.Server;

        await poor.RunOnServer(new Ledger.Compare());

        Assert.Equal(Ledger.StartingCoins + 1000, poor.Ledger.coins);
        Assert.Equal(richBefore, rich.Stored);
        Assert.Equal(Ledger.StartingCoins + 1000, Ledger.From(rich.Server).coins);
    }

    /// <summary>The request begins on the client's thread, waits, and ends on another one. Meanwhile, the client needs its own profile again.</summary>
    [Fact]
    public async Task ThreadGetsItsProfileBackAsSoonAsARequestWaits()
    {
        var pair = await ProfilePair.Start();
        Task<SharedMessage>? reply = null;
        pair.OnClient(() =>
        {
            var context = SynchronizationContext.Current;
            reply = pair.Send(pair.Prepare(new Ledger.SlowDeposit { amount = 1 }));
            Assert.Same(pair.Client, Profile.current);
            Assert.Same(context, SynchronizationContext.Current);
        });
        await reply!;
        Assert.Equal(Ledger.StartingCoins + 1, Ledger.From(pair.Server).coins);
    }

    [Fact]
    public void NestedScopesRestoreThePreviousProfileEvenAfterAFailure()
    {
        ServerProfile outerProfile = New(), innerProfile = New();
        var damaged = new ServerProfile(new() { Data = new() { ["Status"] = [1, 2, 3] } });

        using (var outer = new ProfileScope(outerProfile, seed: 1, default))
        {
            using (new ProfileScope(innerProfile, seed: 1, default))
                Assert.Same(innerProfile, Profile.current);
            Assert.ThrowsAny<Exception>(() => new ProfileScope(damaged, seed: 1, default));
            Assert.Same(outerProfile, Profile.current);
            Assert.Same(outer, ProfileScope.Current);
        }
        Assert.Null(Profile.current);
        Assert.Null(ProfileScope.Current);

        static ServerProfile New() => new(ProfilePair.NewProfile());
    }

    [Fact]
    public void SeedDeterminesTheRandomNumbersOfAScope()
    {
        Assert.Equal(Draw(seed: 7), Draw(seed: 7));
        Assert.NotEqual(Draw(seed: 7), Draw(seed: 8));

        static int[] Draw(int seed)
        {
            using var scope = new ProfileScope(new(ProfilePair.NewProfile()), seed, default);
            return [ProfileScope.AsyncRandom.Next(), ProfileScope.AsyncRandom.Next()];
        }
    }

    /// <summary>The scope must refuse to run code after its end. An exception would end the process here, so the scope only logs the problem.</summary>
    [Fact]
    public void ContinuationAfterTheEndOfItsScopeIsOnlyLogged()
    {
        var lines = TestLog.Capture();
        var scope = new ProfileScope(new(ProfilePair.NewProfile()), seed: 1, default);
        scope.Dispose();

        scope.Post(_ => Assert.Fail("The continuation must not run"), null);

        Assert.Equal("Profile scope is disposed, continuation cannot run", lines[^1]);
    }
}
