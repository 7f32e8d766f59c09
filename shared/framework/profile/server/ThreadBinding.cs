namespace Corvane;

/// <summary>
/// The profile and the synchronization context that a thread had before a scope replaced them. Scopes can be nested.
/// </summary>
sealed class ThreadBinding
{
    [ThreadStatic] static ThreadBinding? s_outer;

    readonly Profile? _profile = Profile.current;
    readonly SynchronizationContext? _context = SynchronizationContext.Current;
    readonly ThreadBinding? _outer = s_outer;

    ThreadBinding() { }

    /// <summary>The profile and the synchronization context that the current thread had before its innermost scope replaced them.</summary>
    public static ThreadBinding Outer => s_outer!;

    /// <summary>Captures the current thread's profile and context. <see cref="Restore"/> returns to them.</summary>
    public static ThreadBinding Capture() => new();

    /// <summary>Sets the current thread's profile and context, and returns the previous ones.</summary>
    public static ThreadBinding Enter(Profile? profile, SynchronizationContext? context)
    {
        var before = Capture();
        s_outer = before;
        Profile.current = profile;
        SynchronizationContext.SetSynchronizationContext(context);
        return before;
    }

    public void Restore()
    {
        s_outer = _outer;
        Profile.current = _profile;
        SynchronizationContext.SetSynchronizationContext(_context);
    }
}
