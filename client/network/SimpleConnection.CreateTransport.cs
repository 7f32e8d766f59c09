namespace Corvane.Network;

// Creates the transport, which carries the messages of a connection to one server.
public partial class SimpleConnection
{
    /// <summary>Starts the built-in server, or creates the transport to a remote one without opening it.</summary>
    /// <param name="server">A server that <see cref="ServerDiscovery"/> has found, so that its stand and its package are known.</param>
    public static async Task<ITransportProtocol> CreateTransport(ServerVersionInfo server)
    {
        var stand = server.Cluster!;
        if (!server.IsRemote)
        {
            Log($"Create Transport for {stand.name}");
            return await SharedLogicCore.Instance!.RunLocalServer();
        }
        string address = stand.GetGameEndpoint() ?? throw new ArgumentException($"{stand.name} has no address.", nameof(server));
        Log($"Create Transport for {stand.name} => EP {address}");
        return new ClientNetworkTransport<CorvanePackageProperties>(
            address, stand.GetStatisticEndpoint(), server.Package!.id!, useFallbackUnsecured: DeviceUtils.UseFallbackUnsecured);
    }
}
