/*
 * Wraps awaitables in tasks by awaiting them; a wait that never completes leaves its task pending.
 */
namespace Corvane;

public static class AwaitableExtensions
{
    public static async Task ToTask(this IAwaitable awaitable) => await awaitable;

    public static async Task<T> ToTask<T>(this IAwaitable<T> awaitable) => await awaitable;
}
