namespace Corvane.Tests;

public class LocalTransportTests
{
    readonly LocalTransport _client;
    readonly LocalTransport _server;

    public LocalTransportTests() => (_client, _server) = LocalTransport.CreatePair();

    [Fact]
    public async Task LocalMessagesContainOnlyWhatANetworkTransmits()
    {
        await Connect();
        var sent = new SharedMessage { Id = 7, Error = new(new AssertionException("No")) };

        await _server.Send(sent);

        var received = (await _client.Receive())!;
        Assert.Equal((7, ErrorType.Assert, "No"), (received.Id, received.Error!.Type, received.Error.Message));
        Assert.Null(received.Error.Exception); // A network doesn't transmit the exception object, so it must be missing here, too.
        Assert.Equal(_client.slPackageId, _server.slPackageId);
    }

    [Fact]
    public async Task LateMessagesOfAnOldConnectionDoNotReachTheNewOne()
    {
        await Connect();
        await _client.Send(new() { Id = 1 });
        await _client.Connect();
        await _client.Send(new() { Id = 2 });

        // The server doesn't know yet that the client has reconnected, and responds to the old message. The client must not receive this response.
        Assert.Equal(1, (await _server.Receive())!.Id);
        await _server.Send(new() { Id = 1 });
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(_server.Receive);
        await _server.Close();

        await _server.Connect();
        Assert.Equal(2, (await _server.Receive())!.Id);
        await _server.Send(new() { Id = 2 });
        Assert.Equal(2, (await _client.Receive())!.Id);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task ClosingOneEndStopsTheWaitingOnBothSides(bool byServer)
    {
        await Connect();
        var waiting = new[] { _client.Receive(), _server.Receive() };

        await (byServer ? _server : _client).Close();

        foreach (var receive in waiting)
            await Assert.ThrowsAsync<UnexpectedDisconnectException>(() => receive);
        Assert.False(_client.connected || _server.connected);
    }

    [Fact]
    public async Task SendReturnsBeforeTheReceiverContinues()
    {
        await Connect();
        using var sent = new ManualResetEventSlim();
        Task<bool> receiving = null!;
        // Runs on the thread pool, like the server. In the test runner's synchronization context, the receiver would always continue after Send,
        // so the test could never fail.
        await Task.Run(() => { receiving = Receive(); });

        await Task.Run(async () =>
        {
            await _client.Send(new());
            sent.Set();
        });

        Assert.True(await receiving);

        async Task<bool> Receive()
        {
            await _server.Receive();
            return sent.Wait(TimeSpan.FromSeconds(10));
        }
    }

    async Task Connect()
    {
        var accepted = _server.Connect();
        Assert.False(accepted.IsCompleted);
        await _client.Connect();
        await accepted;
    }
}
