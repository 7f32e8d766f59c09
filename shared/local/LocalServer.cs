namespace Corvane;

/// <summary>
/// The server of a game without a backend. It answers on a worker thread as the backend would, with the same rules, and
/// keeps each player's profile in a file.
/// </summary>
public sealed class LocalServer
{
    readonly IGameContext _context;
    readonly string _profilesFolder;
    readonly ILogger _logger;
    readonly LocalTransport _transport;

    Task _loop = Task.CompletedTask;
    volatile bool _stopping;

    public LocalServer(IGameContext context, string profilesFolder, ILogger logger)
    {
        _context = context;
        _profilesFolder = profilesFolder;
        _logger = logger;
        (Client, _transport) = LocalTransport.CreatePair();
    }

    /// <summary>The client's end of the way to this server. It can connect again and again.</summary>
    public LocalTransport Client { get; }

    public void Start() => _loop = Task.Run(LocalServerLoop);

    /// <summary>Ends when the requests that the client had sent are done. To be called on the client's thread.</summary>
    public Task Stop()
    {
        _stopping = true;
        Client.Dispose();
        return _loop;
    }

    async Task LocalServerLoop()
    {
        while (!_stopping)
            await ServeConnection();
    }

    /// <summary>
    /// Ends with the first failure. A failed request leaves its half-done changes behind in the modules, so the next
    /// connection begins with the stored profile.
    /// </summary>
    async Task ServeConnection()
    {
        try
        {
            await _transport.Connect();
            await _context.Init();
            await Serve(await Receive());
        }
        catch (UnexpectedDisconnectException)
        {
            // The client has gone.
        }
        catch (Exception exception)
        {
            for (var failure = exception; failure != null; failure = failure.InnerException)
                _logger.LogException(failure);
        }
        finally
        {
            await _transport.Close();
        }
    }

    async Task Serve(SharedMessage login)
    {
        if (login.Route?.Service != ServerCommandHandler.AuthService)
            throw new NotSupportedException("Auth request expected");

        var (file, profile) = await OpenProfile(login);
        using var player = await _context.GetPlayerContext(profile, configurations: null);
        var seeds = new ScopeRandom(Environment.TickCount);
        var reply = await Answer(player, login, seeds.Next());
        reply.ProfileData = profile;
        while (true)
        {
            // A client that has the reply may count on it.
            file.Write(profile);
            await _transport.Send(reply);
            reply = await AnswerNext(player, seeds.Next());
        }
    }

    async Task<(ProfileFile file, ProfileData profile)> OpenProfile(SharedMessage login)
    {
        using var authorization = await _context.GetAuthorizationContext();
        var authorized = await authorization.GetAuthorizationData(login);

        Directory.CreateDirectory(_profilesFolder);
        var file = new ProfileFile(_profilesFolder, authorized.PlayerId);
        var profile = file.Read() ?? new() { Version = authorized.Version, Data = new() };
        profile.Id = authorized.PlayerId;
        return (file, profile);
    }

    /// <summary>Tells the client why its connection ends.</summary>
    async Task<SharedMessage> AnswerNext(IPlayerContext player, int seed)
    {
        try
        {
            return await Answer(player, await Receive(), seed);
        }
        catch (Exception exception)
        {
            await _transport.Send(new() { Error = new(exception) });
            throw;
        }
    }

    static async Task<SharedMessage> Answer(IPlayerContext player, SharedMessage request, int seed)
    {
        var reply = (await player.Handle(request, seed)).Message;
        reply.Route = request.Route;
        return reply;
    }

    async Task<SharedMessage> Receive() =>
        await _transport.Receive() ?? throw new InvalidDataException("The client sent an empty frame");
}
