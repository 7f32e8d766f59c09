namespace Corvane.Network;

public partial class SimpleConnection
{
    /// <summary>Starts the built-in server, or creates the transport to a remote one.</summary>
    /// <param name="server">A server from <see cref="ServerDiscovery"/>, which has all necessary addresses.</param>
    public static async Task<ITransportProtocol> CreateTransport(ServerVersionInfo server)
    {
        var stand = server.Cluster!;
        if (!server.IsRemote)
        {
            Log($"Create Transport for {stand.name}");
            return await SharedLogicCore.Instance!.RunLocalServer();
        }
        string game = stand.GetGameEndpoint()!;
        Log($"Create Transport for {stand.name} => EP {game}");
        return new ClientNetworkTransport<CorvanePackageProperties>(game, stand.GetStatisticEndpoint(), server.Package!.id!, DeviceUtils.UseFallbackUnsecured);
    }
}
