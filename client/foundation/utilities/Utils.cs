namespace Corvane;

/// <summary>Small helpers for the whole client. Each file of the class has its own topic.</summary>
public static partial class Utils
{
    /// <summary>Sets a variable to null and returns its previous value: <c>Utils.Take(ref _callback)?.Invoke()</c>.</summary>
    public static T? Take<T>(ref T? variable) where T : class => Interlocked.Exchange(ref variable, null);
}
