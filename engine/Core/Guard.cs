namespace Engine;

/// <summary>Runs code that isn't the engine's own. A failure is logged, and what comes next still runs.</summary>
static class Guard
{
    public static void Run(Action action, object? about = null)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, about);
        }
    }

    /// <summary>With a static lambda nothing is allocated.</summary>
    public static void Run<T>(Action<T> action, T argument)
    {
        try
        {
            action(argument);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, argument as Component);
        }
    }
}
