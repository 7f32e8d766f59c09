using Corvane.Modules;

namespace Corvane;

/// <summary>
/// The server of a game without a backend. It handles requests on a worker thread and stores each player's profile in
/// a file.
/// </summary>
public sealed class LocalServer
{
    readonly IGameContext _context;
    readonly string _profilesFolder;
    readonly ILogger _logger;
    readonly LocalTransport _transport;

    /// <summary>Prevents two servers from writing the same files.</summary>
    readonly FolderLock _lock;

    Task _loop = Task.CompletedTask;
    volatile bool _stopping;

    /// <summary>Creates a server without starting it.</summary>
    /// <exception cref="FolderInUseException">Another process uses the folder.</exception>
    public LocalServer(IGameContext context, string profilesFolder, ILogger logger)
    {
        _lock = new(profilesFolder);
        _context = context;
        _profilesFolder = profilesFolder;
        _logger = logger;
        (Client, _transport) = LocalTransport.CreatePair();
    }

    /// <summary>The seed of all random numbers. Tests set it, so that each run gives the same results.</summary>
    internal static int? Seed { get; set; }

    /// <summary>The client's end of the connection to this server. It can also be used to reconnect.</summary>
    public LocalTransport Client { get; }

    /// <summary>The error that ended the last connection, such as a full disk or a damaged profile. Null if there was none.</summary>
    public Exception? Failure { get; private set; }

    public void Start() => _loop = Task.Run(LocalServerLoop);

    /// <summary>
    /// Stops the server after it has handled the requests that were already sent. Call this method on the client's
    /// thread.
    /// </summary>
    public async Task Stop()
    {
        _stopping = true;
        Client.Dispose();
        using (_lock)
            await _loop;
    }

    async Task LocalServerLoop()
    {
        while (!_stopping)
            await ServeConnection();
    }

    /// <summary>Serves one connection until it ends or an error occurs.</summary>
    /// <remarks>A failed request leaves incomplete changes in the modules, so the next connection begins with the stored profile.</remarks>
    async Task ServeConnection()
    {
        try
        {
            await _transport.Connect();
            Failure = null;
            await _context.Init();
            await Serve(await Receive());
        }
        catch (UnexpectedDisconnectException)
        {
            // The client has disconnected, which isn't an error.
        }
        catch (Exception exception)
        {
            Failure = exception;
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
        var seeds = new ScopeRandom(Seed ?? Environment.TickCount);
        var reply = await Answer(player, login, seeds.Next());
        reply.ProfileData = profile;
        try
        {
            while (true)
            {
                // Save before sending the reply: after a reply, the client relies on the changes being saved.
                if (reply.ProfileData is { Data.Count: > 0 })
                {
                    _lock.Renew();
                    file.Write(profile);
                    // If another program has locked the file, saving takes seconds. The client sets its clock to the time of the reply, so it must be current.
                    if (player is ServerProfile saved)
                        reply.GameSessionTime = saved.realTime.value;
                }
                await _transport.Send(reply);
                reply = await AnswerNext(player, file, seeds.Next());
            }
        }
        finally
        {
            file.Flush();
        }
    }

    async Task<(ProfileFile file, ProfileData profile)> OpenProfile(SharedMessage login)
    {
        using var authorization = await _context.GetAuthorizationContext();
        var authorized = await authorization.GetAuthorizationData(login);

        var file = new ProfileFile(_profilesFolder, authorized.PlayerId);
        var profile = file.Read(Check) ?? throw new ProfileLostException(authorized.PlayerId!);
        profile.Id = authorized.PlayerId;
        profile.Version ??= authorized.Version;
        return (file, profile);
    }

    /// <summary>
    /// Checks that the client will be able to read the profile. Throws if a module can't be read, or if a newer build has
    /// stored the profile.
    /// </summary>
    static void Check(ProfileData profile)
    {
        NewerBuild.Refuse(profile);
        // The profile of a new player has no modules yet, so there is nothing to check.
        if (profile.Data!.Count == 0)
            return;
        var stored = new ServerProfile(profile);
        using var scope = new ProfileReadScope(stored, seed: 0, stored.realTime);
        foreach (var (_, type, _) in Module.prioritiesModule)
            scope.Profile.GetModule(type, readOnly: true);
    }

    /// <summary>Handles the next request and returns the reply. If that fails, sends the error to the client and throws it again.</summary>
    async Task<SharedMessage> AnswerNext(IPlayerContext player, ProfileFile file, int seed)
    {
        try
        {
            var next = Receive();
            if (file.TimeToFlush is { } time)
            {
                // Flushes the last save when that is due, unless a request arrives earlier.
                bool isDue = await Task.WhenAny(Task.Delay(time), next) != next;
                if (isDue)
                    file.Flush();
            }
            var request = await next;
            return await Answer(player, request, seed);
        }
        catch (Exception exception)
        {
            await _transport.Send(new() { Error = new(exception) });
            throw;
        }
    }

    async Task<SharedMessage> Answer(IPlayerContext player, SharedMessage request, int seed)
    {
        var reply = (await player.Handle(request, seed)).Message;
        reply.Route = request.Route;
        // Developers can make the server answer slowly, to see how the client behaves then.
        if (player is ServerProfile profile && SharedLogicCore.Instance?.AllowsCheats() == true && !_stopping)
            await Task.Delay(profile.GetModule<Cheat>(readOnly: true)!.debugDelay);
        return reply;
    }

    async Task<SharedMessage> Receive() =>
        await _transport.Receive() ?? throw new InvalidDataException("The client sent an empty frame");
}
