namespace Corvane.Network;

public static partial class Connection
{
    /// <summary>Replaces any player's profile on a server with a saved one, for developers. Uses a connection of its own instead of the current one.</summary>
    /// <param name="configuration">The player whose profile is replaced. The connection logs in as this player.</param>
    /// <param name="bytes">The content of a profile's file.</param>
    public static async Task ResetProfile(ProfileConfig configuration, ServerVersionInfo server, byte[] bytes)
    {
        // The whole profile is logged, so that developers can look up later what the player was given.
        Log.Info($"ResetProfile {configuration}: {Helpers.DeserializeProfileData(new MemoryStream(bytes)).ToDebugString()}");
        var transport = await SimpleConnection.CreateTransport(server);
        var connection = new SimpleConnection(transport);
        await connection.ConnectAndCall(configuration, new Cheat.ResetProfile { bytes = bytes });
        await connection.Disconnect();
    }
}
