using System.Runtime.CompilerServices;

namespace Corvane.Client.Tests;

/// <summary>The transport between a client and its server. A test can read its messages, delay them and close the connection.</summary>
sealed class TestWire(ITransportProtocol transport) : ITransportProtocol
{
    int _cuts;

    public string slPackageId => transport.slPackageId;
    public string? statisticsUrl => null;
    public string? statisticsUrlAuthToken => null;

    /// <summary>The messages that the client has sent since it last connected.</summary>
    public List<SharedMessage> Sent { get; } = [];

    /// <summary>Whether responses are held back. The client receives them when the value changes to false.</summary>
    public bool HoldsAnswers { get; set; }

    /// <summary>Whether the client's messages are lost before they reach the server.</summary>
    public bool LosesRequests { get; set; }

    /// <summary>A callback that can change each request before the server receives it. If it returns null, the request is lost.</summary>
    public Func<SharedMessage, SharedMessage?> Request { get; set; } = request => request;

    /// <summary>A callback that can change each response before the client receives it. If it returns null, the response is lost.</summary>
    public Func<SharedMessage, SharedMessage?> Answer { get; set; } = answer => answer;

    /// <summary>How many of the next attempts to connect fail.</summary>
    public int Refusals { get; set; }

    /// <summary>Whether the server can be reached. Otherwise attempts to connect wait until this is true.</summary>
    public bool AnswersCalls { get; set; } = true;

    /// <summary>Adds a wire to the running game's connection. The next response still reaches the client without it.</summary>
    public static TestWire AddTo(SimpleConnection connection)
    {
        ref var transport = ref GetTransport(connection);
        var wire = new TestWire(transport);
        transport = wire;
        return wire;
    }

    public async Task Connect()
    {
        if (Refusals-- > 0)
            throw new System.Net.WebSockets.WebSocketException("Nobody is there");
        while (!AnswersCalls)
            await Wait.NextFrame;
        Sent.Clear();
        await transport.Connect();
    }

    public Task Send(SharedMessage message)
    {
        Sent.Add(message);
        return LosesRequests || Request(message) is not { } changed ? Task.CompletedTask : transport.Send(changed);
    }

    public async Task<SharedMessage?> Receive()
    {
        int cuts = _cuts;
        while (true)
        {
            var answer = await transport.Receive();
            while (HoldsAnswers && cuts == _cuts)
                await Wait.NextFrame;
            if (cuts != _cuts)
                throw new UnexpectedDisconnectException();
            if (Answer(answer!) is { } changed)
                return changed;
        }
    }

    /// <summary>Closes the connection. Responses that the client hasn't received yet are lost.</summary>
    public Task Cut()
    {
        _cuts++;
        return Close();
    }

    public Task Close() => transport.Close();

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "<transport>k__BackingField")]
    static extern ref ITransportProtocol GetTransport(SimpleConnection connection);
}
