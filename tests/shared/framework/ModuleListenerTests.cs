/*
 * Counts how often listeners run when a ProfilePair plays requests or a patch reaches its client.
 * The tests cover a subscriber to two modules, a filter on one value, and a listener that throws.
 * Each test must remove its listeners at the end, or they would also run in later tests.
 */
namespace Corvane.Tests;

/// <summary>Checks when listeners of modules are notified. No other tests run at the same time, because all profiles share the listeners.</summary>
[CollectionDefinition(nameof(ModuleListenerTests), DisableParallelization = true)]
[Collection(nameof(ModuleListenerTests))]
public class ModuleListenerTests
{
    [Fact]
    public async Task SubscriberIsNotifiedOncePerRequestAlsoAfterAReconnect()
    {
        var pair = await ProfilePair.Start();
        int calls = 0;
        IModulesSubscriber? slot = null;
        pair.OnClient(() => ClientProfile.CreateSubscriber(() => calls++, ref slot).To<Ledger>().To<Diary>().Subscribe());
        // Subscribing calls the listener at once, so the count starts at 1.
        Assert.Equal(1, calls);

        await pair.Play(new Diary.Write());
        Assert.Equal(2, calls);

        // Request ids start again after a reconnect, so subscribers mustn't use them to recognise a change that they already know.
        for (int connection = 3; connection < 5; connection++)
        {
            // Only the server runs this request, and the client gets the changes as a patch,
            // without a prediction. The loop variable is also the expected number of calls.
            var patch = (await pair.Send(pair.Prepare(new Diary.Write()))).ProfileData;
            pair.OnClient(() => pair.Client.ApplyClientPatch(patch));
            Assert.Equal(connection, calls);
        }

        ClientProfile.DisposeSubscriber(ref slot);
        await pair.Play(new Diary.Write());
        Assert.Equal(4, calls);
    }

    [Fact]
    public async Task FilterNotifiesOnlyWhenItsValueChanges()
    {
        var pair = await ProfilePair.Start();
        int calls = 0;
        Action listener = () => calls++;
        pair.OnClient(() => Ledger.CoinObserver.Changed += listener);
        Assert.Equal(1, calls);

        // An amount of 0 changes the notes, and so the module, but not the coins.
        await pair.Play(new Ledger.Deposit { note = "nothing" });
        Assert.Equal(1, calls);
        await pair.Play(new Ledger.Deposit { amount = 1 });
        Assert.Equal(2, calls);

        Module.ClearAllEventListeners();
        await pair.Play(new Ledger.Deposit { amount = 1 });
        Assert.Equal(2, calls);
    }

    [Fact]
    public async Task FailingListenerStopsOnlyLaterListenersOfTheSameModule()
    {
        var pair = await ProfilePair.Start();
        List<string> called = [];
        Ledger.Changed += () => called.Add("first");
        Ledger.Changed += () => throw new InvalidOperationException();
        Ledger.Changed += () => called.Add("never");
        Diary.Changed += () => called.Add("diary");

        await pair.Play(new Diary.Write());

        // Sorting and reversing puts "first" before "diary", whichever module was notified first.
        // The exception must not come out of Play either.
        Assert.Equal(["first", "diary"], called.Order(StringComparer.Ordinal).Reverse());
        Module.ClearAllEventListeners();
    }
}
