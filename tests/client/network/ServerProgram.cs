using System.Net.WebSockets;
using System.Text.Json;

namespace Corvane.Client.Tests;

/// <summary>Runs the game's built-in server in a process of its own, which clients reach through a WebSocket. <see cref="RemoteServer"/> starts it.</summary>
static class ServerProgram
{
    /// <summary>A semaphore that makes other clients wait, because the server serves one client at a time.</summary>
    static readonly SemaphoreSlim Turn = new(1);

    static WebSocket? s_client;

    /// <summary>Starts the server, and prints the address of a page from which clients learn the server's own address.</summary>
    /// <remarks>Each line of input then closes the client's connection. The end of the input ends the program.</remarks>
    /// <param name="args">The path of the folder for the server's files.</param>
    static async Task Main(string[] args)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        var server = await StartServer(args[0]);
        using var game = LoopbackServer.OfSockets((client, _) => Serve(client, server));
        using var announcement = LoopbackServer.OfPages((200, Announce($"ws://{game.Address}/game")));
        output.WriteLine($"http://{announcement.Address}/");
        while (await Console.In.ReadLineAsync() != null)
            s_client?.Abort();
        await LocalServerControllerBinding.StopLocalServer();
    }

    static async Task<LocalTransport> StartServer(string folder)
    {
        Initialization.Init(folder);
        var core = CorvaneSharedLogic.Initialize(AppVersion.App.GetEmbedSLVersion());
        await core.Configure();
        await core.InitContext();
        var pack = GamePack.Open(new MemoryStream(ShippedConfiguration.Read()));
        await core.LoadConfigs(pack.Load().Items, pack.ConfigHash, initGlobalData: true);
        return (LocalTransport)await core.RunLocalServer();
    }

    static string Announce(string game) => JsonSerializer.Serialize(new ClientNetworkTransport<CorvanePackageProperties>.AnnounceRoot
    {
        stands =
        [
            new()
            {
                name = "Loopback",
                endpoints = [new() { name = "game", route = game }],
                versions = [new() { id = "package", version = new() { value = AppVersion.App.Version, pipeline = AppVersion.App.Pipeline } }],
            },
        ],
    });

    static async Task Serve(WebSocket client, LocalTransport game)
    {
        await Turn.WaitAsync();
        try
        {
            s_client = client;
            await game.Connect();
            await Task.WhenAll(BringRequests(client, game), SendAnswers(client, game));
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException)
        {
            // The connection has ended, so the server is free for the next client.
        }
        finally
        {
            _ = Turn.Release();
        }
    }

    static async Task BringRequests(WebSocket client, LocalTransport game)
    {
        byte[] buffer = new byte[1 << 20];
        int length = 0;
        try
        {
            while (await client.ReceiveAsync(buffer.AsMemory(length), default) is { MessageType: WebSocketMessageType.Binary } part)
            {
                length += part.Count;
                if (!part.EndOfMessage)
                    continue;
                game.SendFrame(buffer[..length]);
                length = 0;
            }
        }
        finally
        {
            await game.Close();
        }
    }

    static async Task SendAnswers(WebSocket client, LocalTransport game)
    {
        try
        {
            while (await game.Receive() is { } answer)
            {
                using var frame = new MemoryStream();
                Helpers.SerializeSharedMessage(answer, frame);
                await client.SendAsync(frame.ToArray(), WebSocketMessageType.Binary, endOfMessage: true, default);
            }
        }
        catch (UnexpectedDisconnectException)
        {
            await client.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, default);
        }
    }
}
