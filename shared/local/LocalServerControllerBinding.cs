using Corvane.Contracts;

namespace Corvane;

/// <summary>Starts and stops the process's local server, and manages its files.</summary>
public static class LocalServerControllerBinding
{
    static LocalServer? s_server;

    /// <summary>The app's folder for files. The client must set it before it starts the shared logic.</summary>
    public static string DataFolder
    {
        get => field ?? throw new InvalidOperationException("The client must set the folder for the local server's files first");
        set;
    }

    /// <summary>The accounts of the running game. The client only has those of this device.</summary>
    public static IdMapperStub Accounts => (IdMapperStub)SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();

    public static string ProfilesFolderPath => Path.Combine(DataFolder, "localdb");

    public static string EventsFolderPath => Path.Combine(DataFolder, "tle");

    /// <summary>Stops the previous server, starts a new one and returns the client's connection to it.</summary>
    public static async Task<ITransportProtocol> RunLocalServer(IGameContext context)
    {
        await StopLocalServer();
        s_server = new LocalServer(context, ProfilesFolderPath, Logger.Current);
        s_server.Start();
        return s_server.Client;
    }

    /// <summary>Stops the server. Call this method before replacing anything that the server uses, such as the configuration.</summary>
    public static async Task StopLocalServer()
    {
        if (s_server is { } server)
            await server.Stop();
        s_server = null;
    }

    public static string GetProfilePath(string playerId) => new ProfileFile(ProfilesFolderPath, playerId).Path;

    /// <summary>The error that ended the last connection to the server, or null.</summary>
    public static Exception? Failure => s_server?.Failure;

    /// <summary>Replaces the profiles of all players with new ones, except for the players with the given ids.</summary>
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

    /// <summary>Moves the files of an unreadable profile to another folder, and creates a new profile for the player.</summary>
    /// <returns>The folder with the old files.</returns>
    public static string SetProfileAside(string playerId)
    {
        string folder = Path.Combine(ProfilesFolderPath, "damaged");
        new ProfileFile(ProfilesFolderPath, playerId).MoveTo(folder);
        ProfileFile.CreateNew(ProfilesFolderPath, playerId);
        return folder;
    }
}
