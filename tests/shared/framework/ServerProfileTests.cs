/*
 * Checks how the server loads, converts, changes and saves the modules of a profile. Tests of a
 * single module build a ServerProfile from a handmade document. The others send requests through a
 * ProfilePair and look at the reply, the live modules and the stored form. Send doesn't apply the
 * reply to the client, so the client keeps its old hash unless a test does more.
 */
using MongoDB.Bson;

namespace Corvane.Tests;

public class ServerProfileTests
{
    [Fact]
    public void ModuleThatCannotBeConvertedIsNeitherKeptNorStored()
    {
        // Version 1 is below the module's version 2, so loading has to convert the document, and
        // this conversion fails.
        byte[] stored = new BsonDocument { { "v", 1 }, { "coins", -1 } }.ToBson();
        var server = new ServerProfile(new() { Id = "player", Data = new() { ["Ledger"] = stored } });

        // The second attempt must not find the half-converted module of the first one.
        for (int i = 0; i < 2; i++)
            Assert.Throws<InvalidDataException>(() => server.GetModule<Ledger>(readOnly: false));
        Assert.Empty(server.SaveChanged("next").Data!);
        // The source must still hold the very same array, so the player's document survives the
        // failed conversion.
        Assert.Same(stored, server.source["Ledger"]);
    }

    [Fact]
    public void ModuleOfANewerBuildIsRefused()
    {
        byte[] stored = new BsonDocument("v", 4).ToBson();
        var server = new ServerProfile(new() { Id = "player", Data = new() { ["Ledger"] = stored } });

        var refusal = Assert.Throws<DowngradeException>(() => server.GetModule<Ledger>(readOnly: true));

        Assert.Equal("Module Ledger downgrade from 4 to 2", refusal.Message);
        Assert.Equal(ErrorType.Assert, refusal.errorType);
    }

    [Fact]
    public async Task FailedSaveLeavesTheStoredProfileUnchanged()
    {
        var pair = await ProfilePair.Start();
        byte[] before = pair.Stored;

        await Assert.ThrowsAsync<InvalidDataException>(() => pair.Send(pair.Prepare(new Diary.Write { torn = true })));

        Assert.Equal(before, pair.Stored);
        // The live module has noticed the failed save, although nothing of it is in the stored
        // form. Hosts therefore reload the profile after an error.
        Assert.Equal(1, Diary.From(pair.Server).failedSaves);
        Assert.Empty(pair.Server.Events);
    }

    [Theory]
    [InlineData(100, false)]
    [InlineData(101, true)]
    public async Task ObserversRunInOrderOfTheirNamesAndAreStoredOnlyIfChanged(int amount, bool stored)
    {
        var pair = await ProfilePair.Start();
        var reply = await pair.Send(pair.Prepare(new Ledger.Deposit { amount = amount }));
        // Diary comes before Ledger by name, so its observer still sees 0 deposits when Ledger's
        // total is about to become the full amount. The reply contains the Diary only for 101, not
        // for 100.
        Assert.Equal((0, amount), (Diary.From(pair.Server).seenDeposits, Ledger.From(pair.Server).deposited));
        Assert.Equal(stored, reply.ProfileData!.Data!.ContainsKey("Diary"));
    }

    [Fact]
    public async Task SavedStateGetsTheClientsHashOrANewOne()
    {
        var pair = await ProfilePair.Start();
        var chosen = pair.Prepare(new Diary.Write());
        chosen.PostHash = "chosen";

        var first = await pair.Send(chosen);
        var second = await pair.Send(pair.Prepare(new Ledger.Deposit()));

        // The client's hash is still the one from before the first request, since it hasn't
        // applied the reply.
        Assert.Equal((pair.Client.hash, "chosen"), (first.PreHash, first.PostHash));
        // The server reports its own current hash here, which is the one the client chose for the
        // first request.
        Assert.Equal("chosen", second.PreHash);
        Assert.Matches("^[0-9a-f]{24}$", second.PostHash);
        // This deposit sets no amount and changes no document, but the state gets a new hash all
        // the same.
        Assert.Empty(second.ProfileData!.Data!);
    }

    [Fact]
    public async Task UnknownDocumentsAreRemovedAndReplacedOnesAreReloaded()
    {
        var pair = await ProfilePair.Start();
        // No module has this name. The document is put directly into the source, while the next
        // ones arrive as an external update.
        pair.Server.source["Gone"] = new BsonDocument().ToBson();
        pair.Server.UpdateFromExternalSources(new()
        {
            Data = new() { ["Ledger"] = new BsonDocument { { "v", 2 }, { "coins", 77 } }.ToBson(), ["Unknown"] = [] },
        });
        await pair.Send(pair.Prepare(new Ledger.Deposit { amount = 1 }));

        var next = await ProfilePair.Start(pair.Stored);

        // The external balance of 77 replaces the 10 starting coins, and the request adds 1 to it.
        // A Ledger kept from before the update would give 11.
        Assert.Equal(78, next.Ledger.coins);
        Assert.Null(next.Server.source["Gone"]);
    }

    [Fact]
    public async Task DisconnectIsSavedAndUnknownRequestsAreRefused()
    {
        var pair = await ProfilePair.Start();
        var goodbye = await pair.Server.OnDisconnected();
        // The message answers no request, so its id is -1.
        Assert.Equal(-1, goodbye.Message.Id);
        Assert.True(goodbye.Message.ProfileData!.Data!.ContainsKey("Status"));

        var unknown = pair.Prepare(new Ledger.Deposit());
        unknown.Route = new("1.0-1", "SL", "Ledger", "Steal");
        var refusal = await Assert.ThrowsAsync<SharedLogicException>(() => pair.Send(unknown));
        Assert.Equal((ErrorType.MethodNotExists, "Method Ledger.Steal does not exist"), (refusal.errorType, refusal.Message));
    }

    [Fact]
    public async Task LogsShowNeitherTokensNorDeviceIds()
    {
        var pair = await ProfilePair.Start();
        Modules.Status.From(pair.Server).deviceId = "device-secret";
        Ledger.From(pair.Server).loginToken = "token-secret";
        var lines = TestLog.Capture();

        // Both messages could contain secrets: a wrong hash logs the whole request, and a difference between profiles logs whole modules.
        var message = pair.Prepare(new Ledger.SlowDeposit { amount = 5, loginToken = "token-secret" });
        message.PreHash = "wrong";
        await pair.Send(message);
        // The other profile is empty, so the server's modules count as differences and appear in
        // the text.
        string? difference = ProfileDataUtilities.CompareDiff(pair.Server.DumpProfile(), new() { Data = new() }, "local", "remote");

        string log = string.Join("\n", lines) + difference;
        Assert.Contains("Hashes not equals", log);
        Assert.Contains("\"amount\" : 5", log);
        // The masked token must be there: it proves that the token's field was logged at all. Both
        // secrets contain the word "secret", so the next check covers them together.
        Assert.Contains(Secrets.Mask("token-secret"), log);
        Assert.DoesNotContain("secret", log);
    }
}
