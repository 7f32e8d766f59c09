namespace Corvane;

/// <summary>Starts and stops the built-in server, which the game uses instead of a backend. The process has at most one.</summary>
/// <remarks>
/// The client starts the server through <see cref="SharedLogicCore.RunLocalServer"/>, which prepares the rules and the timed events first.
/// LocalServerControllerBinding.Profiles.cs contains what the client does with the players' files.
/// </remarks>
public static partial class LocalServerControllerBinding
{
    static LocalServer? s_server;

    /// <summary>The app's folder for files. The client must set it before it starts the shared logic.</summary>
    public static string DataFolder
    {
        get => field ?? throw new InvalidOperationException("The client must set the folder for the local server's files first");
        set;
    }

    public static string ProfilesFolderPath => Path.Combine(DataFolder, "localdb");

    /// <summary>The folder for timed events and their leaderboards.</summary>
    public static string EventsFolderPath => Path.Combine(DataFolder, "tle");

    /// <summary>The error that ended the last connection to the server, such as a full disk or a damaged profile. Null if there was none.</summary>
    public static Exception? Failure => s_server?.Failure;

    /// <summary>Stops the previous server, starts a new one and returns the client's connection to it.</summary>
    /// <param name="context">The game's rules, which handle the players' requests.</param>
    public static async Task<ITransportProtocol> RunLocalServer(IGameContext context)
    {
        await StopLocalServer();
        s_server = new LocalServer(context, ProfilesFolderPath, Logger.Current);
        s_server.Start();
        return s_server.Client;
    }

    /// <summary>Stops the server, if there is one, after it has handled and saved the requests that were already sent.</summary>
    /// <remarks>Needed before the process ends, and before anything changes that the server uses, such as the configuration.</remarks>
    public static async Task StopLocalServer()
    {
        if (s_server is { } server)
            await server.Stop();
        s_server = null;
    }
}
