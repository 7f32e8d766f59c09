namespace Corvane.Client.Tests;

/// <summary>The way to a server that a test can listen to, slow down and cut.</summary>
sealed class TestWire(ITransportProtocol way) : ITransportProtocol
{
    int _cuts;

    public string slPackageId => way.slPackageId;
    public string? statisticsUrl => null;
    public string? statisticsUrlAuthToken => null;

    /// <summary>What the client sent since it connected last.</summary>
    public List<SharedMessage> Sent { get; } = [];

    /// <summary>No answer arrives until this ends.</summary>
    public bool HoldsAnswers { get; set; }

    /// <summary>What the client sends never arrives.</summary>
    public bool LosesRequests { get; set; }

    /// <summary>What the client gets in place of an answer. None: it is lost.</summary>
    public Func<SharedMessage, SharedMessage?> Answer { get; set; } = answer => answer;

    /// <summary>Fails the next attempts to connect.</summary>
    public int Refusals { get; set; }

    /// <summary>Until then, attempts to connect take as long as with a server that is away.</summary>
    public bool AnswersCalls { get; set; } = true;

    public async Task Connect()
    {
        if (Refusals-- > 0)
            throw new System.Net.WebSockets.WebSocketException("Nobody is there");
        while (!AnswersCalls)
            await Wait.NextFrame;
        Sent.Clear();
        await way.Connect();
    }

    public Task Send(SharedMessage message)
    {
        Sent.Add(message);
        return LosesRequests ? Task.CompletedTask : way.Send(message);
    }

    public async Task<SharedMessage?> Receive()
    {
        int cuts = _cuts;
        while (true)
        {
            var answer = await way.Receive();
            while (HoldsAnswers && cuts == _cuts)
                await Wait.NextFrame;
            if (cuts != _cuts)
                throw new UnexpectedDisconnectException();
            if (Answer(answer!) is { } changed)
                return changed;
        }
    }

    /// <summary>What was under way is lost: to the client, and perhaps to the server.</summary>
    public Task Cut()
    {
        _cuts++;
        return Close();
    }

    public Task Close() => way.Close();
}
