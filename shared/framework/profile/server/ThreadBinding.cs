namespace Corvane;

/// <summary>
/// What a thread worked on before a scope took it: its profile, and where its awaits went on. Scopes nest, so a thread
/// keeps these as a chain.
/// </summary>
sealed class ThreadBinding
{
    [ThreadStatic] static ThreadBinding? s_outer;

    readonly Profile? _profile = Profile.current;
    readonly SynchronizationContext? _context = SynchronizationContext.Current;
    readonly ThreadBinding? _outer = s_outer;

    ThreadBinding() { }

    /// <summary>What the running thread goes back to when its present scope ends.</summary>
    public static ThreadBinding Outer => s_outer!;

    /// <summary>Remembers the running thread's work, to restore it whatever happens to the thread meanwhile.</summary>
    public static ThreadBinding Remember() => new();

    /// <summary>Binds the running thread and returns what it worked on before.</summary>
    public static ThreadBinding Enter(Profile? profile, SynchronizationContext? context)
    {
        var before = Remember();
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
