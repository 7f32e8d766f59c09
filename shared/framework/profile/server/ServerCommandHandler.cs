/*
 * Runs one message of a player against the server profile and returns the reply. Handle chooses by
 * the route's service: a read-only command goes to HandleRead, which doesn't save, and other
 * messages go to HandleUpdate, which finds the request type by module and method, performs the
 * request inside a ProfileUpdatingScope and saves. HandleDisconnect saves in the same way, but
 * changes the status module itself instead of performing a request.
 */
namespace Corvane;

/// <summary>Handles one message of a player on the player's server profile.</summary>
sealed class ServerCommandHandler(ServerProfile profile)
{
    public const string AuthService = "Auth";

    /// <summary>Runs the request or read-only command that the message contains.</summary>
    /// <remarks>
    /// When this method returns, the calling thread has its previous profile and context again, even if the task isn't
    /// completed yet.
    /// </remarks>
    public Task<SharedLogicResult> Handle(SharedMessage message, int seed)
    {
        var before = ThreadBinding.Capture();
        try
        {
            // The task is returned without an await, so the finally block runs on the calling
            // thread as soon as the chosen method first has to wait or ends.
            return message.Route?.Service == ReadonlyCommand.SERVICE ? HandleRead(message, seed) : HandleUpdate(message, seed);
        }
        finally
        {
            before.Restore();
        }
    }

    public Task<SharedLogicResult> HandleDisconnect()
    {
        var before = ThreadBinding.Capture();
        try
        {
            return SaveDisconnect();
        }
        finally
        {
            before.Restore();
        }
    }

    async Task<SharedLogicResult> HandleUpdate(SharedMessage command, int seed)
    {
        var logger = Logger.Current;
        using var commandName = logger.BeginScope("command", $"{command.Route?.Module}.{command.Route?.Method}");
        using var session = logger.BeginScope("session_id", profile.SessionId);
        using var device = logger.BeginScope("device_token_id", Secrets.Mask(profile.status?.deviceId));
        using var player = logger.BeginScope(ServerProfile.LogScopeProfileId, profile.id);

        profile.online = true;
        using var scope = new ProfileUpdatingScope(profile, command, seed, new(command.GameSessionTime));
        var request = ReadRequest(command);
        // This comparison must come before the save, because SaveChanged gives the profile a new
        // hash.
        if (command.Route?.Service != AuthService && command.PreHash != profile.hash)
            LogHashMismatch(command, request);
        await request.Perform();
        // If reading or performing the request throws, this line is skipped: the using declaration
        // still disposes the scope, but no reply is built.
        return await scope.SaveAndDispose();
    }

    async Task<SharedLogicResult> HandleRead(SharedMessage message, int seed)
    {
        using var player = Logger.Current.BeginScope("playerId-read", profile.id);
        using var scope = new ProfileReadScope(profile, seed, profile.realTime);
        var command = ReadonlyCommand.FromMessage(message, out string? name)
            ?? throw new SharedLogicException(ErrorType.MethodNotExists, $"Command {name} does not exist");
        var result = await command.Perform(scope.Profile);
        return new(new() { Data = result.ToByteArray() }, forceUpdate: false);
    }

    async Task<SharedLogicResult> SaveDisconnect()
    {
        using var player = Logger.Current.BeginScope(ServerProfile.LogScopeProfileId, profile.id);
        profile.online = false;
        // GetGameTime returns the clock as the last activation left it, whereas the scope below
        // receives the present time.
        var command = new SharedMessage { Id = -1, GameSessionTime = profile.GetGameTime() };
        using var scope = new ProfileUpdatingScope(profile, command, seed: 0, profile.realTime);
        // The status is null until Activated has run, so this line relies on an earlier
        // activation.
        profile.status!.OnDisconnected(Timestamp.Now);
        // SaveChanged writes only modules in the list of changed ones. If the module is already
        // marked, this call does nothing.
        profile.MarkAsDirty((Module)profile.status);
        return await scope.SaveAndDispose();
    }

    static RequestBase ReadRequest(SharedMessage command)
    {
        var (module, method) = (command.Route?.Module, command.Route?.Method);
        if (!SharedLogicRequests.Requests.TryGetValue((module, method), out var type))
            throw new SharedLogicException(ErrorType.MethodNotExists, $"Method {module}.{method} does not exist");
        // The attribute is looked up on the class that encloses the request type, not on the
        // request type itself or on base classes. Without a SharedLogicCore instance the
        // comparison is null != true, so the request is refused.
        if (type.DeclaringType?.IsDefined(typeof(DevelopersOnlyAttribute), inherit: false) == true && SharedLogicCore.Instance?.AllowsCheats() != true)
            throw new SharedLogicException(ErrorType.PermissionsError, $"Method {module}.{method} is for developers only");
        if (command.Data == null)
            throw new SharedLogicException(ErrorType.InvalidObject, $"The message for method {module}.{method} contains no request");
        return (RequestBase)Serialization.Deserialize(command.Data.ToByteBuffer(), type)!;
    }

    /// <summary>Logs that the client sent the request from a different state than the server's. The request still runs.</summary>
    void LogHashMismatch(SharedMessage command, RequestBase request) => Logger.Current.LogError(
        $"Error: Hashes not equals; source_hash: {profile.hash}; request_type: {request.GetType().FullName}; "
        + $"command_hash: {command.PreHash}; command_post_hash: {command.PostHash}; command_id: {command.Id}; "
        + $"command_time: {command.GameSessionTime}; command_profile_data: {command.ProfileData.ToDebugString()}; "
        + $"command_data: {Serialization.ToDebugString(request)}");
}
