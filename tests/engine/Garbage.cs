namespace Engine.Testing;

/// <summary>How much memory something takes each time. Now and then the runtime takes some for itself, so the least of a few tries counts.</summary>
static class Garbage
{
    /// <returns>Bytes.</returns>
    public static long Of(Action action)
    {
        long least = long.MaxValue;
        for (int i = 0; i < 5; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
