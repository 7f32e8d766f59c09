/*
 * Checks how a request is predicted on the client and when it counts as finished. The profile
 * tests start a ProfilePair, let a prediction or a patch fail inside OnClient, and then compare
 * balances, notes or hashes with the state before the failure. The callback and state tests need
 * no profile: they drive a Deposit directly through Failure or SetState.
 */
namespace Corvane.Tests;

public class RequestTests
{
    [Fact]
    public async Task FailedPredictionChangesNothing()
    {
        var pair = await ProfilePair.Start();
        await pair.Play(new Ledger.Deposit { amount = 5, note = "kept" });
        string? hash = pair.Client.hash;
        var refused = new Ledger.Deposit { amount = -1, note = "dropped" };

        pair.OnClient(() => Assert.Equal("The amount of a deposit must not be negative",
            Assert.Throws<AssertionException>(() => pair.Client.Predict(refused, pair.Prepare(refused))).Message));

        // The new profile has 10 coins and the first deposit adds 5. The refused one must leave
        // neither its amount nor its note behind.
        Assert.Equal(15, pair.Ledger.coins);
        Assert.Equal(["kept"], pair.Ledger.notes);
        Assert.Equal(hash, pair.Client.hash);
        // A later request must still succeed, which shows that client and server continue from the
        // same state.
        await pair.Play(new Ledger.Deposit { amount = 1 });
        pair.AssertSame();
    }

    [Fact]
    public async Task PredictionThatCannotBeSerializedChangesNothing()
    {
        var pair = await ProfilePair.Start();
        var torn = new Diary.Write { torn = true };
        pair.OnClient(() => Assert.Throws<InvalidDataException>(() => pair.Client.Predict(torn, pair.Prepare(torn))));
        // The error comes only when the result is serialized, so changes made to modules before
        // that must be undone as well.
        Assert.False(Corvane.Modules.Status.From(pair.Client).musicOff);
        Assert.Equal(10, pair.Ledger.coins);
        pair.AssertSame();
    }

    [Fact]
    public async Task AsyncRequestCannotBePredicted()
    {
        var pair = await ProfilePair.Start();
        var slow = new Ledger.SlowDeposit { amount = 5 };
        pair.OnClient(() => Assert.Throws<InvalidOperationException>(() => pair.Client.Predict(slow, pair.Prepare(slow))));
        Assert.Equal(10, pair.Ledger.coins);
    }

    [Fact]
    public void AllCallbacksOfARequestRunEvenIfOneFails()
    {
        var request = new Ledger.Deposit();
        List<int> called = [];
        request.OnCompleted(() => called.Add(1));
        request.OnCompleted(() => throw new InvalidOperationException());
        request.OnCompleted(() => called.Add(3));

        request.Failure(new AssertionException("No"));

        // The second callback throws, but the third still runs. GetResult then throws the error
        // given to Failure, not the one from the callback.
        Assert.Equal([1, 3], called);
        Assert.Equal("No", Assert.Throws<AssertionException>(request.GetResult).Message);
    }

    [Theory]
    [InlineData(RequestState.Running, false, false)]
    [InlineData(RequestState.Completed, false, true)]
    [InlineData(RequestState.Completed, true, false)]
    [InlineData(RequestState.Approved, true, true)]
    [InlineData(RequestState.Error, true, true)]
    public void RequestCompletesAfterItsPredictionUnlessTheServerMustApprove(RequestState state, bool approve, bool completed)
    {
        var request = new Ledger.Deposit();
        if (approve)
            request.RequireServerApprove();
        request.SetState(state);
        Assert.Equal(completed, request.IsCompleted);
    }

    [Fact]
    public async Task DamagedPatchChangesNoModule()
    {
        var pair = await ProfilePair.Start();
        var patch = (await pair.Send(pair.Prepare(new Diary.Write()))).ProfileData!;
        // A BSON document begins with its length in four bytes, so index 4 is the type of its
        // first element.
        patch["Diary"]![4] = 0xEE; // There is no BSON type with this number.

        pair.OnClient(() => Assert.ThrowsAny<Exception>(() => pair.Client.ApplyClientPatch(patch)));

        Assert.Equal((10, 0), (pair.Ledger.coins, Diary.From(pair.Client).pages));
    }
}
