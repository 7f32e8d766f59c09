using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// Binds one profile to the handling of one command. Whatever the command awaits goes on on a worker thread that is
/// bound to the same profile.
/// </summary>
public class ProfileScope : SynchronizationContext, IDisposable
{
    [ThreadStatic] static ScopeRandom? s_rand;

    readonly int _seed;
    ScopeRandom? _random;

    volatile bool _disposed;

    /// <param name="profile">The profile to bind.</param>
    /// <param name="seed">Seed of the command's random numbers.</param>
    /// <param name="time">The game time that the command claims.</param>
    public ProfileScope(ServerProfile profile, int seed, Timestamp time)
    {
        this.profile = profile;
        _seed = seed;
        ThreadBinding.Enter(profile, this);
        try
        {
            profile.Activated(time);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>The scope that the running thread works in.</summary>
    public new static ProfileScope? Current => SynchronizationContext.Current as ProfileScope;

    /// <summary>The command's random numbers; outside of any scope, numbers that nobody can foresee.</summary>
    public static ScopeRandom AsyncRandom
    {
        get
        {
            if (Current is { } scope)
                return scope._random ??= new(scope._seed);
            return s_rand ??= new(HashCode.Combine(Environment.TickCount64, Environment.CurrentManagedThreadId));
        }
    }

    /// <summary>The command's answer in its stored form; none until a request with a typed answer sets it.</summary>
    public IByteBuffer? response { get; set; }

    protected ServerProfile profile { get; }

    /// <summary>Nothing more may run in the scope once its command has ended.</summary>
    protected bool IsDisposed => _disposed;

    public override void Send(SendOrPostCallback callback, object? state)
    {
        if (_disposed)
            throw new InvalidOperationException("Profile scope is disposed, continuation cannot run");
        Continue(callback, state);
    }

    /// <summary>
    /// Runs a continuation on a worker thread. Nobody could catch a failure here or there, and .NET would end the
    /// process for it, so failures are logged.
    /// </summary>
    public override void Post(SendOrPostCallback callback, object? state)
    {
        if (_disposed)
            Logger.Current.LogError("Profile scope is disposed, continuation cannot run");
        else
            ThreadPool.QueueUserWorkItem(_ => ContinueWithCatch(callback, state));
    }

    public override SynchronizationContext CreateCopy() =>
        throw new InvalidOperationException("Creating copy of ProfileScope is not supported");

    /// <summary>Ends the command: the thread works again on what it worked on before.</summary>
    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        if (Current == this)
            ThreadBinding.Outer.Restore();
        GC.SuppressFinalize(this);
    }

    void Continue(SendOrPostCallback callback, object? state)
    {
        var before = ThreadBinding.Enter(profile, this);
        try
        {
            callback(state);
        }
        finally
        {
            before.Restore();
        }
    }

    void ContinueWithCatch(SendOrPostCallback callback, object? state)
    {
        try
        {
            Continue(callback, state);
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }
}
