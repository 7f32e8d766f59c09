using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>A service whose accounts players can link to their town, so that they can open it on other devices. Derived classes implement the login.</summary>
/// <remarks>An instance exists during one run of the game. If the service answers after the end of the run, the answer is ignored.</remarks>
public abstract class SocialPlatform : IDisposable
{
    bool _disposed;
    ISocialInfo? _socialInfo;
    Status.ProfileInfo? _conflictProfile;

    /// <summary>The ID of the account that is linked to this town, according to the server.</summary>
    string? _linkedToken;

    Task<bool>? _initTask, _logInTask;
    Task<Result>? _choice;

    public enum Result
    {
        Success = 0,
        Fail = 1,

        /// <summary>The game restarts to load the selected town.</summary>
        Restart = 2,
    }

    public abstract SocialType Type { get; }

    public virtual bool IsInitialized => _initTask is { IsCompletedSuccessfully: true } task && task.GetAwaiter().GetResult();

    public virtual bool IsLoggedIn => _socialInfo != null;

    /// <summary>Whether the player is signed in with the account that is linked to this town.</summary>
    public bool IsLinked => IsLoggedIn && _linkedToken == Token;

    /// <summary>Whether the account is linked to another town, so that the player must choose between the two towns.</summary>
    public bool HasConflict => _conflictProfile != null;

    public virtual bool CanLogOut => true;

    string? Token => _socialInfo?.UserId;

    Contracts.AuthPlatform TokenType => Type.GetTokenType();

    /// <summary>Connects to the service, or tries again if this has failed before. Returns whether the service can be used.</summary>
    public Task<bool> Init() => _initTask is { IsCompleted: false } || IsInitialized ? _initTask! : _initTask = InitProcess();

    /// <summary>Lets the player sign in, unless this has already happened. Returns whether the player is signed in.</summary>
    public Task<bool> LogIn() => _logInTask is { IsCompleted: false } ? _logInTask : _logInTask = LogInProcess();

    public async Task<Result> LogOut()
    {
        if (!CanLogOut)
            return Result.Fail;
        var result = Result.Fail;
        await Guard.RunAsync(async () => result = await LogOutInternal());
        if (result == Result.Success)
            _socialInfo = null;
        return result;
    }

    /// <summary>Sets the account that is linked to this town, according to the server.</summary>
    public void SetToken(string? token) => _linkedToken = token;

    /// <summary>Signs the player in and links the account to the town. If it is already linked, removes the link and signs the player out.</summary>
    public async Task<Result> SwitchLogInAndLink()
    {
        bool isNew = !IsLoggedIn;
        if (isNew && !await LogIn())
            return Result.Fail;
        if (!IsLinked)
            return await Link(resolveConflict: true);
        // The player has just signed in, and the account was already linked. The same click must not sign the player out again.
        if (isNew)
            return Result.Success;
        await Unlink();
        return await LogOut();
    }

    /// <summary>Links the account to this town, unless it is already linked to another one.</summary>
    /// <param name="resolveConflict">Whether to ask the player immediately which town to keep if the account is linked to another one.</param>
    public async Task<Result> Link(bool resolveConflict)
    {
        string? token = Token;
        var response = await new Status.LinkToken { type = TokenType, token = token };
        if (_disposed)
            return Result.Fail;
        _conflictProfile = response.profileInfo;
        if (HasConflict)
            return resolveConflict ? await ResolveConflict() : Result.Fail;
        _linkedToken = token;
        return Result.Success;
    }

    public virtual async Task Unlink()
    {
        if (!string.IsNullOrEmpty(_linkedToken))
            await new Status.UnlinkToken { type = TokenType, token = _linkedToken };
        _linkedToken = null;
    }

    /// <summary>Asks whether to keep this town or the one to which the account is linked. If the question is already open, returns its result.</summary>
    public Task<Result> ResolveConflict() => _choice is { IsCompleted: false } ? _choice : _choice = Choose();

    /// <summary>Links an account with which the player signed in outside the game. If it belongs to another town, the player chooses a town later.</summary>
    public void CheckMissingLink() => LinkMissing().Forget();

    public virtual void Dispose()
    {
        _disposed = true;
        GC.SuppressFinalize(this);
    }

    /// <summary>Connects to the service.</summary>
    /// <returns>Whether the service can be used.</returns>
    protected abstract Task<bool> InitInternal();

    /// <summary>Signs the player in without a dialog. Returns null if the service needs a dialog.</summary>
    protected abstract Task<ISocialInfo?> SilentLogIn();

    /// <summary>Lets the player sign in. Returns null if the player has cancelled the login or an error has occurred.</summary>
    protected abstract Task<ISocialInfo?> LogInInternal();

    protected abstract Task<Result> LogOutInternal();

    protected virtual void OnInitComplete() { }

    protected void OnSilentLogInError(string error)
    {
        Log.Warning($"{Type} SilentLogIn Failed: {error}");
        LogOut().Forget();
    }

    protected void OnLogInError(string error)
    {
        Log.Error($"{Type} LogIn Error: {error}");
        AnalyticsEvent.AccountAuthError(TokenType, error).ClientTrack();
    }

    async Task<bool> InitProcess()
    {
        try
        {
            if (!await InitInternal())
                return false;
            await Guard.RunAsync(async () => _socialInfo = await SilentLogIn());
            if (_disposed)
                return false;
            OnInitComplete();
            return true;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return false;
        }
    }

    async Task<bool> LogInProcess()
    {
        try
        {
            if (!await Init() || _disposed)
                return false;
            if (!IsLoggedIn)
                _socialInfo = await LogInInternal();
            return IsLoggedIn && !_disposed;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return false;
        }
    }

    async Task LinkMissing()
    {
        if (await Init() && !_disposed && IsLoggedIn && !IsLinked)
            await Link(resolveConflict: false);
    }

    async Task<Result> Choose()
    {
        if (_conflictProfile == null)
            return Result.Success;
        string? token = Token;
        if (await ScreenController.Screen<SocialConflictScreen>().Show(_conflictProfile).WaitForResult<SocialConflictScreen, bool?>() is not { } isOther)
            return Result.Fail;
        // If the response is lost, the client doesn't know which town the server has selected. A restart loads the right one.
        bool isAnswered = await TrySelect(token, current: !isOther);
        if (_disposed)
            return Result.Fail;
        if (isOther || !isAnswered)
        {
            Initialization.RestartGame(resetSession: true).Forget();
            return Result.Restart;
        }
        _conflictProfile = null;
        _linkedToken = token;
        return Result.Success;
    }

    async Task<bool> TrySelect(string? token, bool current)
    {
        try
        {
            await new Status.LinkTokenToSelected { type = TokenType, token = token, current = current };
            return true;
        }
        catch (SharedLogicException failure) when (failure.errorType == ErrorType.Disconnected)
        {
            await Connection.WaitStableConnection();
            return false;
        }
    }
}
