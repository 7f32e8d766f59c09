namespace Corvane;

/// <summary>The door to the current connection.</summary>
public static partial class Connection
{
    public static ClientConnection? Current { get; private set; }

    /// <summary>Starts the server of this process and logs in.</summary>
    public static async Task Connect()
    {
        var transport = await SharedLogicCore.Instance!.RunLocalServer();
        Current = new ClientConnection(transport);
        await Current.Connect(App.Platform.Device.Id);
    }

    public static async Task Disconnect()
    {
        if (Current is not { } connection)
            return;
        Current = null;
        await connection.Disconnect();
    }
}
