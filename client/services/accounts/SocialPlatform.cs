using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Another service whose accounts open the player's town on other devices, too. Derived classes know how to sign in there.</summary>
/// <remarks>It lives as long as one run of the game. An answer that comes later changes nothing any more.</remarks>
public abstract class SocialPlatform : IDisposable
{
    bool _disposed;
    ISocialInfo? _socialInfo;
    Status.ProfileInfo? _conflictProfile;

    /// <summary>The account that opens this town, as the server has it.</summary>
    string? _linkedToken;

    Task<bool>? _initTask, _logInTask;
    Task<Result>? _choice;

    public enum Result
    {
        Success = 0,
        Fail = 1,

        /// <summary>The player has chosen another town, and the game starts anew there.</summary>
        Restart = 2,
    }

    public abstract SocialType Type { get; }

    public virtual bool IsInitialized => _initTask is { IsCompletedSuccessfully: true } task && task.GetAwaiter().GetResult();

    public virtual bool IsLoggedIn => _socialInfo != null;

    /// <summary>The account that the player is signed in to opens this town.</summary>
    public bool IsLinked => IsLoggedIn && _linkedToken == Token;

    /// <summary>The account opens another town, and the player has yet to choose between the two.</summary>
    public bool HasConflict => _conflictProfile != null;

    public virtual bool CanLogOut => true;

    string? Token => _socialInfo?.UserId;

    Contracts.AuthPlatform TokenType => Type.GetTokenType();

    /// <summary>Makes the service ready. One that couldn't be reached is tried again.</summary>
    public Task<bool> Init() => _initTask is { IsCompleted: false } || IsInitialized ? _initTask! : _initTask = InitProcess();

    /// <summary>Lets the player sign in, unless they are.</summary>
    public Task<bool> LogIn() => _logInTask is { IsCompleted: false } ? _logInTask : _logInTask = LogInProcess();

    public async Task<Result> LogOut()
    {
        if (!CanLogOut)
            return Result.Fail;
        try
        {
            var result = await LogOutInternal();
            if (result == Result.Success)
                _socialInfo = null;
            return result;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return Result.Fail;
        }
    }

    /// <summary>The server has told which account opens this town.</summary>
    public void SetToken(string? token) => _linkedToken = token;

    /// <summary>Signs in and links the account, or takes the link away and signs out.</summary>
    public async Task<Result> SwitchLogInAndLink()
    {
        bool isNew = !IsLoggedIn;
        if (isNew && !await LogIn())
            return Result.Fail;
        if (!IsLinked)
            return await Link(resolveConflict: true);
        // Whoever signs in doesn't want to be signed out by the same click.
        if (isNew)
            return Result.Success;
        await Unlink();
        return await LogOut();
    }

    /// <summary>Makes the account open this town, unless it opens another one.</summary>
    /// <param name="resolveConflict">The player is asked at once which of the two stays.</param>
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

    /// <summary>Asks the player which town stays. Whoever comes while they choose gets the same answer.</summary>
    public Task<Result> ResolveConflict() => _choice is { IsCompleted: false } ? _choice : _choice = Choose();

    /// <summary>Links an account that the player has signed in to elsewhere. A conflict only waits.</summary>
    public void CheckMissingLink() => LinkMissing().Forget();

    public virtual void Dispose()
    {
        _disposed = true;
        GC.SuppressFinalize(this);
    }

    /// <returns>Whether the service can be used.</returns>
    protected abstract Task<bool> InitInternal();

    /// <summary>Signs in without asking the player; null when that isn't possible.</summary>
    protected abstract Task<ISocialInfo?> SilentLogIn();

    /// <summary>Null when the player has changed their mind, or when it failed.</summary>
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
            try
            {
                _socialInfo = await SilentLogIn();
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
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
        // When the answer is lost nobody knows which town the device opens now. A new start finds out.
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
