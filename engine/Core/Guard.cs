namespace Engine;

/// <summary>Runs code that isn't part of the engine, such as handlers. Exceptions are logged, so that the caller can continue.</summary>
public static class Guard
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

    /// <summary>Runs an action with an argument. Allocates nothing if the action is a static lambda.</summary>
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

    /// <summary>Runs an asynchronous action and waits for its end.</summary>
    /// <returns>False if the action has thrown an exception.</returns>
    public static async Task<bool> RunAsync(Func<Task> action, object? about = null)
    {
        try
        {
            await action();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, about);
            return false;
        }
    }
}
