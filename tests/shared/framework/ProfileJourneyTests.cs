using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that a profile stays equal on the server and on a predicting client while it is changed, converted and reloaded.</summary>
public class ProfileJourneyTests
{
    [Fact]
    public async Task RequestsChangeClientAndServerInTheSameWay()
    {
        const int coins = Ledger.StartingCoins;
        var pair = await ProfilePair.Start();
        pair.AssertSame();

        await pair.Play(new Ledger.Deposit { amount = 5, note = "found" });
        var withdraw = new Ledger.Withdraw { amount = 3 };
        await pair.Play(withdraw);
        Assert.Equal(coins + 5 - 3, withdraw.GetResult().coins);

        // This request isn't predicted, so the client gets its result from the server.
        await pair.RunOnServer(new Ledger.SlowDeposit { amount = 100, loginToken = "t" });
        Assert.Equal(coins + 5 - 3 + 100, pair.Ledger.coins);
        await pair.Play(new Status.UpdateSoundSettings { musicOff = true });
        pair.AssertSame();
    }

    [Fact]
    public async Task ConversionOfAModuleDoesNotChangeTheRestOfTheProfile()
    {
        var converted = await StartWithOldLedger(tens: 11);
        Assert.Equal(110, converted.Ledger.coins);
        Assert.Equal(["found"], converted.Ledger.notes);
        Assert.True(Status.From(converted.Client).musicOff);
    }

    [Fact]
    public async Task ConvertedProfileCanBeChangedAndReloaded()
    {
        var converted = await StartWithOldLedger(tens: 11);
        await converted.Play(new Ledger.Deposit { amount = 1 });
        converted.AssertSame();

        var reloaded = await ProfilePair.Start(converted.Stored);
        reloaded.AssertSame();
        Assert.Equal(110 + 1, reloaded.Ledger.coins);
        Assert.Equal(5 + 1, reloaded.Ledger.deposited);
    }

    /// <summary>Starts with a profile from an older build, in which the player has deposited 5 coins and switched off the music.</summary>
    /// <param name="tens">The stored number of coins. Version 1 of the module counted them in tens.</param>
    static async Task<ProfilePair> StartWithOldLedger(int tens)
    {
        var pair = await ProfilePair.Start();
        await pair.Play(new Ledger.Deposit { amount = 5, note = "found" });
        await pair.Play(new Status.UpdateSoundSettings { musicOff = true });
        return await ProfilePair.Start(StoredProfile.Edit(pair.Stored, ledger =>
        {
            ledger["v"] = 1;
            ledger["coins"] = tens;
        }, nameof(Ledger)));
    }
}
