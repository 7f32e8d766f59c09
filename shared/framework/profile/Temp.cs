namespace Corvane;

/// <summary>Keeps one unused instance of each type for reuse.</summary>
public static class Temp
{
    public static T Get<T>() where T : class => Interlocked.Exchange(ref Static<T>.last, null) ?? New<T>.Create();

    public static void Return<T>(T value) where T : class => Volatile.Write(ref Static<T>.last, value);

    static class Static<T> where T : class
    {
        public static T? last;
    }
}
