using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>A service whose accounts players can link to their town, so that they can open it on other devices. Derived classes implement the login.</summary>
/// <remarks>An instance exists during one run of the game. If the service answers after the end of the run, the answer is ignored.</remarks>
public abstract class SocialPlatform(SocialType type) : IDisposable
{
    readonly TownLink _link = new(type.GetTokenType());
    bool _isInitialized, _disposed;

    /// <summary>The account with which the player is signed in, or null. It isn't necessarily linked to this town.</summary>
    ISocialInfo? _socialInfo;

    // The last call of Init, LogIn and ResolveConflict. While it runs, further callers wait for the same task.
    Task<bool>? _initTask, _logInTask;
    Task<Result>? _choice;

    public enum Result
    {
        Success = 0,
        Fail = 1,

        /// <summary>The game restarts to load the selected town.</summary>
        Restart = 2,
    }

    public SocialType Type { get; } = type;
    public virtual bool IsInitialized => _isInitialized;
    public virtual bool IsLoggedIn => _socialInfo != null;

    /// <summary>Whether the player is signed in with the account that is linked to this town.</summary>
    public bool IsLinked => IsLoggedIn && _link.LinkedToken == Token;

    /// <summary>Whether the account is linked to another town, so that the player must choose between the two towns.</summary>
    public bool HasConflict => _link.ConflictProfile != null;

    public virtual bool CanLogOut => true;

    string? Token => _socialInfo?.UserId;

    /// <summary>Connects to the service, or tries again if this has failed before. Returns whether the service can be used.</summary>
    public Task<bool> Init() => IsInitialized ? Task.FromResult(true) : Share(ref _initTask, InitProcess);

    /// <summary>Lets the player sign in, unless this has already happened. Returns whether the player is signed in.</summary>
    public Task<bool> LogIn() => Share(ref _logInTask, LogInProcess);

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
    public void SetToken(string? token) => _link.LinkedToken = token;

    /// <summary>Signs the player in and links the account to the town. If it is already linked, removes the link and signs the player out.</summary>
    public async Task<Result> SwitchLogInAndLink()
    {
        if (IsLinked)
        {
            await Unlink();
            return await LogOut();
        }
        bool isLoggedIn = IsLoggedIn || await LogIn();
        if (!isLoggedIn)
            return Result.Fail;
        // The account may still be linked from an earlier login.
        return IsLinked ? Result.Success : await Link(resolveConflict: true);
    }

    /// <summary>Links the account to this town, unless it is already linked to another one.</summary>
    /// <param name="resolveConflict">Whether to ask the player immediately which town to keep if the account is linked to another one.</param>
    public async Task<Result> Link(bool resolveConflict)
    {
        await _link.Add(Token);
        if (_disposed)
            return Result.Fail;
        if (!HasConflict)
            return Result.Success;
        return resolveConflict ? await ResolveConflict() : Result.Fail;
    }

    public virtual Task Unlink() => _link.Remove();

    /// <summary>Asks whether to keep this town or the one to which the account is linked. If the question is already open, returns its result.</summary>
    public Task<Result> ResolveConflict() => Share(ref _choice, Choose);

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
        AnalyticsEvent.AccountAuthError(Type.GetTokenType(), error).ClientTrack();
    }

    /// <summary>Returns the task if it is still running. Otherwise starts a new one.</summary>
    static Task<T> Share<T>(ref Task<T>? task, Func<Task<T>> start)
    {
        if (task is not { IsCompleted: false })
            task = start();
        return task;
    }

    async Task<bool> InitProcess()
    {
        _isInitialized = false;
        await Guard.RunAsync(async () =>
        {
            bool isConnected = await InitInternal();
            if (!isConnected)
                return;
            // If this fails, the service can still be used: the player signs in later, with a dialog.
            await Guard.RunAsync(async () => _socialInfo = await SilentLogIn());
            if (_disposed)
                return;
            OnInitComplete();
            _isInitialized = true;
        });
        return _isInitialized;
    }

    async Task<bool> LogInProcess()
    {
        bool isReady = await Init();
        if (!isReady || _disposed)
            return false;
        if (!IsLoggedIn)
            await Guard.RunAsync(async () => _socialInfo = await LogInInternal());
        return IsLoggedIn && !_disposed;
    }

    async Task LinkMissing()
    {
        bool isReady = await Init();
        if (isReady && !_disposed && IsLoggedIn && !IsLinked)
            await Link(resolveConflict: false);
    }

    async Task<Result> Choose()
    {
        if (_link.ConflictProfile is not { } otherTown)
            return Result.Success;
        string? token = Token;
        bool? isOther = await ScreenController.Screen<SocialConflictScreen>().Show(otherTown).WaitForResult<SocialConflictScreen, bool?>();
        if (isOther == null)
            return Result.Fail;
        bool isLinked = await _link.Choose(token, isThisTown: !isOther.Value);
        if (_disposed)
            return Result.Fail;
        if (isLinked)
            return Result.Success;
        Initialization.RestartGame(resetSession: true).Forget();
        return Result.Restart;
    }
}
