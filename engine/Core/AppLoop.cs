/*
 * Starts the app, runs its frames on the calling thread until it quits, and returns the exit code.
 * Run opens the log and loads the native libraries, then RunLogged creates the host, launches the
 * game's start task and loops. The exceptions that Run catches end in a message box and code 1. A
 * failing start task is instead explained while frames still run, and then quits the loop.
 */
namespace Engine;

/// <summary>Runs the app in real time until it quits.</summary>
static class AppLoop
{
    public static int Run(AppOptions options, Func<Task> start)
    {
        LogFile? log = null;
        try
        {
            // Comes first so that later failures reach the file. If TryOpen returns null, the app
            // runs without one.
            log = LogFile.TryOpen(Platform.OpenFolder(options.DataFolder));
            NativeLibraries.Load();
            return RunLogged(options, start);
        }
        catch (Exception failure) when (failure is AssetException or FileInUseException)
        {
            Log.Exception(failure);
            var (title, message) = options.DescribeDamage(failure);
            SystemMessageBox.Tell(title, message);
            return 1;
        }
        catch (MissingDependencyException failure)
        {
            Log.Error(failure.Message);
            SystemMessageBox.Tell(options.Title, failure.Message);
            return 1;
        }
        catch (UnauthorizedAccessException failure)
        {
            Log.Exception(failure);
            SystemMessageBox.Tell("Trouble with the disk", $"{failure.Message}\n\nPlease try again.");
            return 1;
        }
        finally
        {
            // Runs after the catch blocks and after the host is disposed, so their messages are
            // still written.
            log?.Dispose();
        }
    }

    static int RunLogged(AppOptions options, Func<Task> start)
    {
        // Declared outside the try so that the catch covers only the constructor, not exceptions
        // from frames.
        AppHost host;
        try
        {
            host = new AppHost(options, WindowKind.Visible);
        }
        catch (PlatformNotSupportedException failure)
        {
            Log.Error(failure.Message);
            return 1;
        }
        using (host)
        {
            // Disposed before the host, because its handler posts work to the running app.
            using var signals = new EndSignals();
            Start(options.Title, start).Forget();
            var pacer = new FramePacer(host.Window);
            while (!host.HasQuit)
                host.RunFrame(pacer.Next(), SDL.SDL3.SDL_GetTicksNS());
            return host.ExitCode;
        }
    }

    /// <summary>Calls the game's start method. If it fails, shows the error and quits, because there is nothing else to show.</summary>
    static async Task Start(string title, Func<Task> start)
    {
        try
        {
            // Runs immediately up to its first unfinished await, before the first frame. The rest
            // normally continues in the Pump of later frames.
            await start();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            try
            {
                await Explain(title, exception);
            }
            finally
            {
                // Quits even if Explain throws. If the app has quit already, the earlier exit code
                // stays.
                App.Quit(1);
            }
        }
    }

    /// <summary>Shows an error in a message box, since players who start the game with a click don't see the log.</summary>
    static Task Explain(string title, Exception exception)
    {
        if (App.IsHeadless)
            return Task.CompletedTask;
        // Ends with whichever comes first, the answer or the timeout, so an unattended box can't
        // keep the app open. Unwrap passes on that task's exception.
        var read = App.Platform.AskAsync(title, $"This can't start.\n\n{exception.Message}\n\nIf nothing else helps, install it again.", "Close");
        return Task.WhenAny(read, Wait.RealSeconds(SystemMessageBox.TimeoutSeconds).AsTask()).Unwrap();
    }
}
