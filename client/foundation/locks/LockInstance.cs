namespace Corvane;

/// <summary>A lock on an <see cref="ILockable"/>. Disposing it removes the lock. Further calls do nothing.</summary>
public sealed class LockInstance(ILockable lockable) : IDisposable
{
    ILockable? _lockable = lockable;

#if DEBUG
    /// <summary>The code that has created the lock. Helps to find out in the debugger why a click is ignored.</summary>
    public System.Diagnostics.StackTrace CreationTrace { get; } = new(skipFrames: 1);
#endif

    public void Dispose() => Utils.Take(ref _lockable)?.Unlock(this);
}
