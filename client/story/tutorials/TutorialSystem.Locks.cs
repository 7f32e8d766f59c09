using Corvane.Gui;

namespace Corvane.Story;

// Locks, with which the rest of the game restricts tutorials. If there are several, a tutorial with an id can start if at least one of them allows it.
public static partial class TutorialSystem
{
    static readonly HashSet<LockInstance> Locks = [];

    /// <summary>Whether there are locks, which may still allow some tutorials.</summary>
    public static bool locked => Locks.Count > 0;

    /// <summary>Adds a lock that allows no tutorial. The caller must dispose it.</summary>
    public static LockInstance Lock() => Lock(new LockInstance("Any Tutorial", (_, _) => false));

    /// <summary>Adds a lock that allows only this tutorial. The caller must dispose it.</summary>
    public static LockInstance Lock(TutorialId id) => Lock(new LockInstance($"Tutorial {id}", (wanted, _) => wanted == id));

    /// <summary>Adds a lock that allows only the tutorials of this group. The caller must dispose it.</summary>
    public static LockInstance Lock(TutorialGroup group) => Lock(new LockInstance($"Tutorial Group {group}", (_, wanted) => wanted == group));

    public static LockInstance Lock(LockInstance added)
    {
        Locks.Add(added);
        return added;
    }

    /// <summary>Removes a lock. Only called by <see cref="LockInstance.Dispose"/>.</summary>
    public static void Unlock(LockInstance removed)
    {
        if (Locks.Remove(removed))
            TryStartPending();
    }

    public static bool IsAllowed(TutorialId id, TutorialGroup? group = null) => !locked || Locks.Any(held => held.IsAllowed(id, group));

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
            await 0f; // the next frame
        }
    }

    /// <summary>Restricts which tutorials can start, until it is disposed. Other things have a <see cref="Corvane.LockInstance"/>.</summary>
    /// <param name="name">The description in the debugger.</param>
    /// <param name="allowed">Returns whether the lock allows the tutorial with this id. The second argument is its group, or null.</param>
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
