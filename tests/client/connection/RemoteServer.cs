/*
 * Runs the game's server as a console program and relays messages between WebSockets and a
 * LocalTransport. Main prepares the server, prints the address of its sockets and waits until
 * standard input ends. For a socket, Serve passes the client's messages in while SendAnswers
 * passes the answers out.
 */
using System.Net.WebSockets;

namespace Corvane.Client.Tests;

/// <summary>A backend in a process of its own: the game's server behind a WebSocket, until nobody listens to the process any more.</summary>
static class RemoteServer
{
    /// <param name="args">The folder of the server's files.</param>
    static async Task Main(string[] args)
    {
        // Kept before the output is silenced: the parent process reads the first line as the
        // address, so nothing else may be printed before it.
        var told = Console.Out;
        Console.SetOut(TextWriter.Null);
        LocalServerControllerBinding.DataFolder = args[0];
        SharedStartup.Run(new DebugLogger());
        var core = CorvaneSharedLogic.Initialize(AppVersion.App.GetEmbedSLVersion());
        await core.Configure();
        await core.InitContext();
        var pack = GamePack.Open(File.OpenRead(Path.Combine(ContentFolder.Find("content"), GamePack.FileName)));
        await core.LoadConfigs(pack.Load().Items, pack.ConfigHash, initGlobalData: true);
        var game = (LocalTransport)await core.RunLocalServer();
        using var sockets = LoopbackServer.OfSockets((socket, ending) => Serve(socket, game, ending));
        told.WriteLine(sockets.Address);
        await Console.In.ReadToEndAsync();
        await LocalServerControllerBinding.StopLocalServer();
    }

    static async Task Serve(WebSocket socket, LocalTransport game, CancellationToken ending)
    {
        await game.Connect();
        var answers = SendAnswers(socket, game, ending);
        byte[] buffer = new byte[1 << 20];
        int length = 0;
        while (await socket.ReceiveAsync(buffer.AsMemory(length), ending) is { MessageType: WebSocketMessageType.Binary } part)
        {
            // A message can come in several parts. After parts of 4000 and 1000 bytes, length is
            // 5000 and one frame of that size is sent. The range makes a new array, so the buffer
            // can be reused.
            length += part.Count;
            if (!part.EndOfMessage)
                continue;
            game.SendFrame(buffer[..length]);
            length = 0;
        }
        // Must come before the await, because SendAnswers ends only when Receive returns null or
        // throws.
        await game.Close();
        await answers;
    }

    static async Task SendAnswers(WebSocket socket, LocalTransport game, CancellationToken ending)
    {
        try
        {
            while (await game.Receive() is { } answer)
            {
                using var frame = new MemoryStream();
                Helpers.SerializeSharedMessage(answer, frame);
                await socket.SendAsync(frame.ToArray(), WebSocketMessageType.Binary, endOfMessage: true, ending);
            }
        }
        catch (UnexpectedDisconnectException)
        {
            // Only sends the close frame; the client's reply reaches the loop in Serve, which it
            // ends.
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending);
        }
    }
}
