namespace Engine;

/// <summary>Runs frames in real time until the app quits.</summary>
static class AppLoop
{
    public static int Run(AppOptions options, Func<Task> start)
    {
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
            Start(start).Forget();
            var pacer = new FramePacer(host.Window);
            while (!host.HasQuit)
                host.RunFrame(pacer.Next());
            return host.ExitCode;
        }
    }

    /// <summary>A game that fails to start has nothing to show, so it ends.</summary>
    static async Task Start(Func<Task> start)
    {
        try
        {
            await start();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            App.Quit(1);
        }
    }
}
