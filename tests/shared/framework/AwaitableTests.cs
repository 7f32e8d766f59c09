/*
 * Checks that a CallbackAwaitable resumes a waiting method only once but keeps its latest result,
 * and that cancelling drops a single registration.
 */
namespace Corvane.Tests;

public class AwaitableTests
{
    /// <summary>If an async method were resumed twice, it would continue before its next await has completed.</summary>
    [Fact]
    public async Task SecondCallbackDoesNotResumeTheMethodAgain()
    {
        var (first, second) = (new CallbackAwaitable<int>(), new CallbackAwaitable());
        var waiting = Wait();

        first.Callback(7);
        first.Callback(9);
        Assert.False(waiting.IsCompleted);
        second.Callback();

        // The method took the 7 when it was resumed, before the second callback replaced the
        // result with 9.
        Assert.Equal(7, await waiting);
        Assert.Equal(9, await first);

        async Task<int> Wait()
        {
            int result = await first;
            await second;
            return result;
        }
    }

    [Fact]
    public void CancellingRemovesOneOfTwoEqualContinuations()
    {
        var awaitable = new CallbackAwaitable();
        int calls = 0;
        Action continuation = () => calls++;
        awaitable.OnCompleted(continuation);
        awaitable.OnCompleted(continuation);
        // Both registrations hold the same delegate, so removing all equal ones would leave the
        // count at 0.
        awaitable.Cancel(continuation);
        awaitable.Callback();
        Assert.Equal(1, calls);
    }
}
