namespace Corvane;

/// <summary>Runs the one local server of the process and knows its files.</summary>
public static class LocalServerControllerBinding
{
    static LocalServer? s_server;

    /// <summary>The app's own folder for files. The client sets it before it starts the shared logic.</summary>
    public static string DataFolder
    {
        get => field ?? throw new InvalidOperationException("The client must set the folder for the local server's files first");
        set;
    }

    public static string ProfilesFolderPath => Path.Combine(DataFolder, "localdb");

    public static string EventsFolderPath => Path.Combine(DataFolder, "tle");

    /// <summary>Starts a server in place of the one before, and returns the client's way to it.</summary>
    public static async Task<ITransportProtocol> RunLocalServer(IGameContext context)
    {
        await StopLocalServer();
        s_server = new LocalServer(context, ProfilesFolderPath, Logger.Current);
        s_server.Start();
        return s_server.Client;
    }

    /// <summary>Whatever the rules use must not be replaced while a server runs them.</summary>
    public static async Task StopLocalServer()
    {
        if (s_server is { } server)
            await server.Stop();
        s_server = null;
    }

    public static string GetProfilePath(string playerId) => new ProfileFile(ProfilesFolderPath, playerId).Path;

    /// <summary>Why the server has ended the last connection; null when it hasn't.</summary>
    public static Exception? Failure => s_server?.Failure;

    /// <summary>The players begin anew, except for some.</summary>
    public static void DeleteProfiles(params IReadOnlyCollection<string> except)
    {
        if (!Directory.Exists(ProfilesFolderPath))
            return;
        foreach (var file in ProfileFile.All(ProfilesFolderPath).ToList())
        {
            if (except.Contains(file.PlayerId))
                continue;
            file.Delete();
            ProfileFile.CreateNew(ProfilesFolderPath, file.PlayerId);
        }
    }

    /// <summary>Lets a player begin anew whose profile can't be read. What is left of it stays in a folder of its own.</summary>
    /// <returns>That folder.</returns>
    public static string SetProfileAside(string playerId)
    {
        string folder = Path.Combine(ProfilesFolderPath, "damaged");
        new ProfileFile(ProfilesFolderPath, playerId).MoveTo(folder);
        ProfileFile.CreateNew(ProfilesFolderPath, playerId);
        return folder;
    }
}
