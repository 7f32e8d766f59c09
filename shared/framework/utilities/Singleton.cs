namespace Corvane;

/// <summary>The only instance of a class, created at the first use. For the main thread only.</summary>
public static class Singleton<T> where T : class, new()
{
    public static T Instance => field ??= new();
}
