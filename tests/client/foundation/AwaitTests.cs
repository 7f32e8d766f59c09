/*
 * Checks what can be awaited: seconds, moments, requirements, lists and flags. Each test registers
 * callbacks or starts a local async method, then moves the test clock or raises a signal, and
 * counts what has resumed. The tests that depend on time need a TestTime before they start to
 * wait.
 */
namespace Corvane.Client.Tests;

public sealed class AwaitTests
{
    [Fact]
    public void AwaitedSecondsEndInALaterFrame()
    {
        using var time = new TestTime();
        static async Task<int> Frames(float seconds)
        {
            int before = App.Clock.Frame;
            await seconds;
            return App.Clock.Frame - before;
        }

        // Even a wait of zero seconds takes one frame.
        Assert.Equal(1, time.App.Await(Frames(0)));
        Assert.InRange(time.App.Await(Frames(.1f)), 2, 20);
    }

    [Fact]
    public void CancelledWaitNeverEnds()
    {
        using var time = new TestTime();
        bool ended = false;
        void End() => ended = true;
        // The awaiters are used directly, because Cancel needs the same callback that OnCompleted
        // received.
        IAwaitable moment = (Timestamp.Now + new Duration(1)).GetAwaiter();
        var seconds = .01f.GetAwaiter();
        moment.OnCompleted(End);
        seconds.OnCompleted(End);

        moment.Cancel(End);
        seconds.Cancel(End);
        time.Pass(3);

        Assert.False(ended);
    }

    [Fact]
    public void RequirementsAreAwaitedOneAfterAnother()
    {
        using var time = new TestTime();
        var now = Timestamp.Now;
        bool ended = false;
        async Task Wait()
        {
            // Both requirements name fixed moments, so the wait ends soon after second 4, not
            // after 2 + 4 = 6 seconds.
            await (Requirement.Time(now + new Duration(2)) + Requirement.Time(now + new Duration(4)));
            ended = true;
        }
        var wait = Wait();

        time.Pass(4);
        Assert.False(ended);
        time.Pass(1);
        Assert.True(ended && wait.IsCompletedSuccessfully);
    }

    [Fact]
    public void FirstCompletedAwaitableEndsTheWaitOnce()
    {
        IAwaitable first = Await.Callback(out var endFirst), second = Await.Callback(out var endSecond);
        int ended = 0;
        var any = new ListOfAwaitableAny([first, second]);
        any.OnCompleted(() => ended++);

        // The second awaitable ends the wait, and the first one must not call the callback again.
        endSecond();
        endFirst();

        Assert.Equal(1, ended);
        // Two of these three are already complete, yet the callback runs once, directly in
        // OnCompleted: the count goes from 1 to 2.
        var late = new ListOfAwaitableAny([NeverAwaitable.Instance, AlwaysAwaitable.Instance, first]);
        late.OnCompleted(() => ended++);
        Assert.Equal(2, ended);
    }

    [Fact]
    public void FlagResumesCurrentOrNextWaiter()
    {
        var flag = new AwaitableFlag();
        var seen = new List<string>();
        async Task Wait(string name)
        {
            await flag;
            seen.Add(name);
        }

        // Nobody waits yet, so the flag stays raised for the next waiter. "comes late" uses it up
        // and passes at once, and "comes early" needs the second call.
        flag.Raise();
        _ = Wait("comes late");
        _ = Wait("comes early");
        Assert.Equal(["comes late"], seen);
        flag.Raise();
        Assert.Equal(["comes late", "comes early"], seen);
        Assert.False(flag.IsCompleted);
    }
}
