using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Makes a player's profile the current one while a server runs a command of the player, such as a request.</summary>
/// <remarks>
/// <para>Each thread has a current profile of its own, so the scope accompanies the command from thread to thread. For example, a command waits for a
/// payment service:</para>
/// <list type="number">
/// <item>The constructor makes the player's profile the current one of the thread on which the command begins.</item>
/// <item>When the command awaits the service, <see cref="ServerCommandHandler"/> gives this thread its previous profile back.</item>
/// <item>When the service has answered, <see cref="Post"/> continues the command on a worker thread, where the player's profile is current again.</item>
/// <item>When the command ends, <see cref="Dispose"/> gives the worker thread its previous profile back.</item>
/// </list>
/// <para>A command must await everything that it starts, because the scope ends with the command. The scope doesn't order continuations: if a command
/// starts several tasks at once, these can continue at the same time, so they must not change the profile.</para>
/// <para><see cref="ProfileUpdatingScope"/> saves the changes of the command, and <see cref="ProfileReadScope"/> discards them.</para>
/// </remarks>
public class ProfileScope : SynchronizationContext, IDisposable
{
    /// <summary>The random numbers for code that doesn't run in a scope.</summary>
    [ThreadStatic] static ScopeRandom? s_rand;

    readonly int _seed;
    ScopeRandom? _random;

    /// <summary>Volatile because the command can end on another thread than the one on which it began.</summary>
    volatile bool _disposed;

    /// <param name="profile">The profile that becomes current.</param>
    /// <param name="seed">The seed of the command's random numbers.</param>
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

    /// <summary>The scope in which the current thread works, or null.</summary>
    public new static ProfileScope? Current => SynchronizationContext.Current as ProfileScope;

    /// <summary>The random numbers of the current command. Outside of a scope, they have an unpredictable seed.</summary>
    public static ScopeRandom AsyncRandom
    {
        get
        {
            if (Current is { } scope)
                return scope._random ??= new(scope._seed);
            return s_rand ??= new(HashCode.Combine(Environment.TickCount64, Environment.CurrentManagedThreadId));
        }
    }

    /// <summary>The serialized response, which becomes a part of the reply. Null if the command hasn't created one.</summary>
    public IByteBuffer? response { get; set; }

    protected ServerProfile profile { get; }

    /// <summary>Whether the command has ended, so that no more code may run in the scope.</summary>
    protected bool IsDisposed => _disposed;

    public override void Send(SendOrPostCallback callback, object? state)
    {
        if (_disposed)
            throw new InvalidOperationException("Profile scope is disposed, continuation cannot run");
        Continue(callback, state);
    }

    /// <summary>Runs a continuation on a worker thread. Exceptions are logged, because unhandled ones would end the process.</summary>
    /// <remarks>
    /// A continuation that comes after the end of the scope belongs to something that the command hasn't awaited. It is dropped, because another command may
    /// already be using the profile. The method that waits for it then never completes.
    /// </remarks>
    public override void Post(SendOrPostCallback callback, object? state)
    {
        if (_disposed)
            Logger.Current.LogError("Profile scope is disposed, continuation cannot run");
        else
            ThreadPool.QueueUserWorkItem(_ => ContinueWithCatch(callback, state));
    }

    public override SynchronizationContext CreateCopy() =>
        throw new InvalidOperationException("Creating copy of ProfileScope is not supported");

    /// <summary>Ends the scope. The current thread continues with the profile that it had before.</summary>
    public void Dispose()
    {
        // ProfileUpdatingScope ends the scope before it saves. The "using" in ServerCommandHandler then calls this method again.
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
