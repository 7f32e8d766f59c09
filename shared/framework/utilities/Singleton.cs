namespace Corvane;

/// <summary>The one instance of a class, made when it is first asked for. For use on the main thread.</summary>
public static class Singleton<T> where T : class, new()
{
    public static T Instance => field ??= new();
}
