using Corvane.Gui;

namespace Corvane.Story;

// Locks, with which the rest of the game decides which tutorials can start.
public static partial class TutorialSystem
{
    static readonly HashSet<LockInstance> Locks = [];

    /// <summary>Whether a lock restricts which tutorials may start.</summary>
    public static bool locked => Locks.Count > 0;

    /// <summary>Prevents all tutorials from starting until the lock is disposed.</summary>
    public static LockInstance Lock() => Lock(new LockInstance("Any Tutorial", (_, _) => false));

    /// <summary>Lets only this tutorial start until the lock is disposed.</summary>
    public static LockInstance Lock(TutorialId id) => Lock(new LockInstance($"Tutorial {id}", (wanted, _) => wanted == id));

    /// <summary>Lets only the tutorials of this group start until the lock is disposed.</summary>
    public static LockInstance Lock(TutorialGroup group) => Lock(new LockInstance($"Tutorial Group {group}", (_, wanted) => wanted == group));

    public static LockInstance Lock(LockInstance added)
    {
        Locks.Add(added);
        return added;
    }

    public static void Unlock(LockInstance removed)
    {
        if (Locks.Remove(removed))
            TryStartPending();
    }

    /// <summary>Returns whether the locks let a tutorial start. If there are several locks, one that allows it is enough.</summary>
    public static bool IsAllowed(TutorialId id, TutorialGroup? group = null) => !locked || Locks.Any(held => held.IsAllowed(id, group));

    /// <summary>Returns whether a tutorial is running or a lock exists.</summary>
    /// <param name="excluded">A lock of the caller, which doesn't count.</param>
    public static bool IsActiveOrLock(LockInstance? excluded = null) => active || Locks.Any(held => held != excluded);

    /// <summary>Waits until no tutorial is running and tutorials aren't locked.</summary>
    /// <inheritdoc cref="IsActiveOrLock"/>
    public static async Task WaitInactive(LockInstance? excluded)
    {
        while (IsActiveOrLock(excluded))
        {
            // The running tutorial may be waiting for a click, so the player must be able to click.
            ScreenController.Instance.AcceptClicks();
            await 0f;
        }
    }

    /// <summary>Restricts which tutorials can start, until it is disposed.</summary>
    /// <param name="name">The description in the debugger.</param>
    /// <param name="allowed">Returns whether the tutorial with this id can start. The second argument is its group, or null.</param>
    public sealed class LockInstance(string name, Func<TutorialId, TutorialGroup?, bool> allowed) : IDisposable
    {
#if DEBUG
        /// <inheritdoc cref="Corvane.LockInstance.CreationTrace"/>
        public System.Diagnostics.StackTrace CreationTrace { get; } = new(skipFrames: 1);
#endif

        public bool IsAllowed(TutorialId id, TutorialGroup? group) => allowed(id, group);

        public override string ToString() => $"Lock {name}";

        public void Dispose() => Unlock(this);
    }
}
