namespace Engine.Testing;

/// <summary>How much memory something takes each time. Now and then the runtime takes some for itself, so the least of a few tries counts.</summary>
static class Garbage
{
    /// <returns>Bytes.</returns>
    public static long Of(Action action) => Enumerable.Range(0, 5).Min(_ =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });
}
