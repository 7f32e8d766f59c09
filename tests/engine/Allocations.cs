namespace Engine.Testing;

/// <summary>Measures how much memory an action allocates.</summary>
static class Allocations
{
    /// <summary>Runs an action five times and returns the lowest result, because the runtime sometimes allocates memory for itself.</summary>
    /// <returns>The allocated memory in bytes.</returns>
    public static long Measure(Action action) => Enumerable.Range(0, 5).Min(_ =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });
}
