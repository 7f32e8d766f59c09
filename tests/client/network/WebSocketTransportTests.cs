/*
 * Runs the client's WebSocket transport against loopback servers and checks which states and
 * exceptions the rest of the client gets to see. Each server is given a handler that plays its
 * side of one scenario, such as echoing, hanging up or staying silent. Some tests drive
 * WebSocketTransport directly, others use ClientNetworkTransport, where a lost server must appear
 * as an UnexpectedDisconnectException. Waits that could hang are limited to a minute, so a hang
 * becomes a failed test.
 */
using System.Net.Security;
using System.Net.WebSockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Corvane.Client.Tests;

public sealed class WebSocketTransportTests
{
    [Fact]
    public async Task MessagesOfAnySizeArriveComplete()
    {
        using var server = LoopbackServer.OfSockets(Echo);
        using var transport = new WebSocketTransport($"ws://{server.Address}/game");
        Assert.Equal((ETransportState.None, TimeSpan.FromSeconds(10)), (transport.State, transport.KeepAliveTimeout));
        await transport.Connect(default);
        Assert.Equal(ETransportState.Open, transport.State);

        // 0 tests an empty message, and 300,000 bytes need at least 60 chunks, since Echo reads at
        // most 5000 at a time.
        foreach (int length in (int[])[0, 1, 4096, 300_000])
        {
            // The two extra bytes surround the part that is sent. A transport that ignored the
            // offset or the length would return other bytes than sent[1..^1].
            byte[] sent = RandomNumberGenerator.GetBytes(length + 2);
            await transport.Send(new(sent, 1, length), default);
            using var received = await transport.Receive(default);
            Assert.Equal(sent[1..^1], received.Data);
        }

        await transport.Disconnect(default);
        Assert.Equal(ETransportState.Closed, transport.State);
        // Disconnecting twice must not throw.
        await transport.Disconnect(default);
        Assert.Equal(
            WebSocketError.ConnectionClosedPrematurely,
            (await Assert.ThrowsAsync<WebSocketException>(() => transport.Send(new([1]), default))).WebSocketErrorCode);
        // Shutdown goes further than Disconnect: using the transport now throws
        // ObjectDisposedException instead of WebSocketException. The using declaration still
        // disposes it afterwards, so that must work after a Shutdown too.
        transport.Shutdown();
        await Assert.ThrowsAsync<ObjectDisposedException>(() => transport.Receive(default));
    }

    /// <summary>For every way in which the server can fail, the client throws the same exception. The game then shows that there is no connection.</summary>
    [Theory]
    [InlineData("refuses")]
    [InlineData("hangs up")]
    [InlineData("is another one")]
    [InlineData("talks nonsense")]
    [InlineData("says nothing")]
    public async Task FailedHandshakeThrowsAWebSocketException(string kind)
    {
        // "hangs up" reaches the default case, whose handler ends without an answer. "refuses"
        // doesn't contact this server, because the client gets a closed address below.
        using var server = new LoopbackServer((stream, ending) => kind switch
        {
            "is another one" => LoopbackServer.Write(stream, "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n").AsTask(),
            "talks nonsense" => stream.WriteAsync(RandomNumberGenerator.GetBytes(1000), ending).AsTask(),
            "says nothing" => Task.Delay(Timeout.Infinite, ending),
            _ => Task.CompletedTask,
        });
        var transport = new ClientNetworkTransport<CorvanePackageProperties>(
            $"ws://{(kind == "refuses" ? LoopbackServer.ClosedAddress() : server.Address)}", statisticsUrl: null, "package");
        // If the client waited forever for a silent server, WaitAsync would throw a
        // TimeoutException, which isn't the expected type.
        await Assert.ThrowsAsync<WebSocketException>(() => transport.Connect().WaitAsync(TimeSpan.FromMinutes(1)));
        Assert.False(transport.connected);
        await transport.Close();
    }

    [Theory]
    [InlineData("says goodbye")]
    [InlineData("is gone")]
    [InlineData("sends half a message")]
    public async Task LostServerIsReportedAsADisconnect(string kind)
    {
        using var server = LoopbackServer.OfSockets(async (socket, ending) =>
        {
            // The server acts only after the client's first message has arrived, so the connection
            // is lost after a successful handshake. For "is gone", the handler then simply
            // returns.
            await socket.ReceiveAsync(new byte[100], ending);
            if (kind == "says goodbye")
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", ending);
            else if (kind == "sends half a message")
                await socket.SendAsync(new byte[10], WebSocketMessageType.Binary, endOfMessage: false, ending);
        });
        var transport = new ClientNetworkTransport<CorvanePackageProperties>($"ws://{server.Address}", statisticsUrl: null, "package");
        await transport.Connect();
        await transport.Send(null);
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(transport.Receive);
        // The loss must be reported to senders as well, not just to the pending receiver.
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(() => transport.Send(new()));

        // The same object must be able to connect again. This time the client sends nothing, so
        // the handler keeps waiting and the server doesn't end the connection before the check.
        await transport.Connect();
        Assert.True(transport.connected);
        await transport.Close();
    }

    /// <summary>The player's cable was pulled, for example, so neither side closes the connection.</summary>
    [Fact]
    public async Task ServerThatNoLongerAnswersIsNoticed()
    {
        // The handler never reads from the socket, and a .NET WebSocket answers pings only while
        // it reads, so the client's pings get no reply.
        using var server = LoopbackServer.OfSockets((_, ending) => Task.Delay(Timeout.Infinite, ending));
        using var transport = new WebSocketTransport($"ws://{server.Address}");
        // Checks the default before the next line shortens it. Otherwise, the test would have to
        // wait for at least ten seconds.
        Assert.InRange(transport.LongestSilence, TimeSpan.FromSeconds(10), TimeSpan.FromMinutes(1));
        transport.KeepAliveTimeout = transport.LongestSilence = TimeSpan.FromSeconds(.1);
        await transport.Connect(default);
        var failure = await Record.ExceptionAsync(() => transport.Receive(default).WaitAsync(TimeSpan.FromMinutes(1)));
        // GameConnection treats both as a lost connection. On a busy machine, the connection can already be lost when this test begins to receive.
        Assert.True(failure is OperationCanceledException or WebSocketException, $"The lost connection wasn't noticed: {failure}");
    }

    /// <summary>A disconnect makes the client reconnect, which doesn't help if a message is unreadable.</summary>
    [Fact]
    public async Task UnreadableMessageIsntReportedAsADisconnect()
    {
        byte[] nonsense = [.. Enumerable.Repeat((byte)0x7e, 1000)];
        // The message is complete and the connection stays intact, so only the content can cause
        // the failure.
        using var server = LoopbackServer.OfSockets((socket, ending) => socket.SendAsync(nonsense, WebSocketMessageType.Binary, endOfMessage: true, ending));
        var transport = new ClientNetworkTransport<CorvanePackageProperties>($"ws://{server.Address}", statisticsUrl: null, "package");
        await transport.Connect();
        // Any exception passes except SharedLogicException and the types derived from it.
        Assert.IsNotAssignableFrom<SharedLogicException>(await Assert.ThrowsAnyAsync<Exception>(transport.Receive));
        await transport.Close();
    }

    /// <summary>A server that doesn't respond any more must not delay the next connection.</summary>
    [Fact]
    public async Task DisconnectingFromASilentServerEndsTheWaitForMessages()
    {
        using var server = LoopbackServer.OfSockets((_, ending) => Task.Delay(Timeout.Infinite, ending));
        using var transport = new WebSocketTransport($"ws://{server.Address}");
        await transport.Connect(default);
        // Not awaited, so that the receive is still pending when Disconnect runs.
        var next = transport.Receive(default);
        await transport.Disconnect(default);
        await Assert.ThrowsAnyAsync<Exception>(() => next.WaitAsync(TimeSpan.FromMinutes(1)));
        // The TimeoutException of WaitAsync would satisfy the assertion above too. Only this check
        // proves that the receive itself has ended.
        Assert.True(next.IsCompleted);
        Assert.Equal(ETransportState.Closed, transport.State);
    }

    /// <summary>If the encrypted connection fails, the client tries an unencrypted one only if allowed, and never after an invalid certificate.</summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public async Task UnencryptedConnectionIsUsedOnlyIfAllowed(bool allowed, bool badCertificate, bool expected)
    {
        using var certificate = SelfSigned();
        using var server = new LoopbackServer(async (stream, _) =>
        {
            using var secured = new SslStream(stream);
            await secured.AuthenticateAsServerAsync(certificate);
        });
        // Without a bad certificate, the address is closed, so the encrypted attempt fails before
        // any certificate is seen.
        using var transport = new WebSocketTransport($"wss://{(badCertificate ? server.Address : LoopbackServer.ClosedAddress())}/game", allowed);
        // ToString includes the inner exceptions, in which the address and the
        // AuthenticationException are found.
        string failure = (await Assert.ThrowsAsync<WebSocketException>(() => transport.Connect(default))).ToString();
        // An unencrypted attempt goes to port 80, the default of ws, and its error names that
        // address. The closing parenthesis keeps a port like 8080 from matching.
        Assert.Equal(expected, failure.Contains("(127.0.0.1:80)"));
        Assert.Equal(badCertificate, failure.Contains(nameof(AuthenticationException)));
    }

    /// <summary>
    /// Returns each chunk with its own end flag, so messages larger than the buffer keep their
    /// boundaries and empty ones are echoed too. The client's close message ends the loop, and
    /// CloseAsync then completes the closing handshake.
    /// </summary>
    static async Task Echo(WebSocket socket, CancellationToken ending)
    {
        byte[] buffer = new byte[5000];
        while (await socket.ReceiveAsync(buffer, ending) is { MessageType: WebSocketMessageType.Binary } chunk)
            await socket.SendAsync(buffer.AsMemory(0, chunk.Count), WebSocketMessageType.Binary, chunk.EndOfMessage, ending);
        await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, "", ending);
    }

    static X509Certificate2 SelfSigned()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        // Valid from yesterday until tomorrow, so the dates aren't why the client rejects it.
        using var made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // Exporting and loading gives the certificate its own copy of the key, as both originals
        // are disposed on return. On Windows, SslStream also can't use the temporary key of a
        // newly created certificate.
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pkcs12), null);
    }
}
