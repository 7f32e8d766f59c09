namespace Corvane.Tests;

/// <summary>Follows a profile from its creation to its third login, on the server and on a predicting client.</summary>
public class ProfileJourneyTests
{
    [Fact]
    public async Task ClientAndServerStayEqualWhileAProfileIsChangedConvertedAndReloaded()
    {
        var first = await ProfilePair.Start();
        first.AssertSame();

        await first.Play(new Ledger.Deposit { amount = 5, note = "found" });
        var withdraw = new Ledger.Withdraw { amount = 3 };
        await first.Play(withdraw);
        Assert.Equal(12, withdraw.GetResult().coins);
        await first.RunOnServer(new Ledger.SlowDeposit { amount = 100, loginToken = "t" });
        Assert.Equal(112, first.Ledger.coins);
        await first.Play(new Modules.Status.UpdateSoundSettings { musicOff = true });
        first.AssertSame();

        // An older build stored this module. Its conversion must not change the rest of the profile.
        var second = await ProfilePair.Start(StoredProfile.Edit(first.Stored, ledger =>
        {
            ledger["v"] = 1;
            ledger["coins"] = 11;
        }, "Ledger"));
        Assert.Equal(110, second.Ledger.coins);
        Assert.Equal(["found"], second.Ledger.notes);
        Assert.True(Modules.Status.From(second.Client).musicOff);
        await second.Play(new Ledger.Deposit { amount = 1 });
        second.AssertSame();

        var third = await ProfilePair.Start(second.Stored);
        third.AssertSame();
        Assert.Equal(111, third.Ledger.coins);
        Assert.Equal(6, third.Ledger.deposited);
    }
}
