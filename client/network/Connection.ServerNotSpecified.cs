namespace Corvane.Network;

public static partial class Connection
{
    /// <summary>The exception that is thrown when no server was found and the device seems to be offline. Its message contains both parameters.</summary>
    public sealed class ServerNotSpecified(IReadOnlyList<ServerVersionInfo>? servers, bool hasInternet) : Exception(Describe(servers, hasInternet))
    {
        static string Describe(IReadOnlyList<ServerVersionInfo>? servers, bool hasInternet)
        {
            string names = servers == null ? "<NULL>" : string.Join(",", servers.Select(server => server.ShortName));
            return $"Server version not specified! Internet: {hasInternet} Client: {AppVersion.App.GetFullVersion()} / Servers : {names}";
        }
    }
}
