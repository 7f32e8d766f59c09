namespace Corvane.Services;

/// <summary>A service whose accounts players can link to their town, so that they can open it on other devices. Derived classes implement the login.</summary>
/// <remarks>
/// An instance exists during one run of the game. If the service answers after the end of the run, the answer is ignored.
/// This part of the class signs players in and out. SocialPlatform.Linking.cs links their accounts to the town.
/// </remarks>
public abstract partial class SocialPlatform(SocialType type) : IDisposable
{
    /// <summary>The last calls of <see cref="Init"/> and <see cref="LogIn"/>. While one of them runs, further callers wait for the same task.</summary>
    Task<bool>? _initTask, _logInTask;

    /// <summary>The account with which the player is signed in, or null. It isn't necessarily linked to this town.</summary>
    ISocialInfo? _socialInfo;

    /// <summary>Whether the run of the game has ended. This can happen during each wait for the service.</summary>
    bool _disposed;

    public enum Result
    {
        Success = 0,

        /// <summary>An error has occurred, or the player has cancelled the login or hasn't chosen a town.</summary>
        Fail = 1,

        /// <summary>The game restarts to load the selected town.</summary>
        Restart = 2,
    }

    public SocialType Type { get; } = type;
    public virtual bool IsInitialized => _initTask is { IsCompletedSuccessfully: true } ended && ended.Result;
    public virtual bool IsLoggedIn => _socialInfo != null;
    public virtual bool CanLogOut => true;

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

    public virtual void Dispose()
    {
        _disposed = true;
        GC.SuppressFinalize(this);
    }

    /// <summary>Connects to the service. Returns whether the service can be used.</summary>
    protected abstract Task<bool> InitInternal();

    protected virtual void OnInitComplete() { }

    /// <summary>Signs the player in without a dialog. Returns null if the service needs a dialog.</summary>
    protected abstract Task<ISocialInfo?> SilentLogIn();

    protected void OnSilentLogInError(string error)
    {
        Log.Warning($"{Type} SilentLogIn Failed: {error}");
        LogOut().Forget();
    }

    /// <summary>Lets the player sign in. Returns null if the player has cancelled the login or an error has occurred.</summary>
    protected abstract Task<ISocialInfo?> LogInInternal();

    protected void OnLogInError(string error)
    {
        Log.Error($"{Type} LogIn Error: {error}");
        AnalyticsEvent.AccountAuthError(Type.GetTokenType(), error).ClientTrack();
    }

    protected abstract Task<Result> LogOutInternal();

    /// <summary>Returns the task if it is still running. Otherwise starts a new one.</summary>
    static Task<T> Share<T>(ref Task<T>? task, Func<Task<T>> start)
    {
        if (task is not { IsCompleted: false })
            task = start();
        return task;
    }

    async Task<bool> InitProcess()
    {
        bool isReady = false;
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
            isReady = true;
        });
        return isReady;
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
}
