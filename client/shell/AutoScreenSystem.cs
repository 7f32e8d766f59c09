using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Opens screens by itself when there is something to tell and only the counters are open: so far a new level.</summary>
/// <remarks>It is asked whenever that may be so, and does nothing while it is locked or already at work.</remarks>
public static class AutoScreenSystem
{
    static int s_locks, s_run;
    static bool s_isRunning;

    public static bool Locked => s_locks > 0;

    /// <summary>Nothing opens by itself until the lock is released.</summary>
    public static LockInstance Lock() => new AutoScreenLock(s_run).Take();

    public static async Task TryShowScreens()
    {
        if (s_isRunning || Locked)
            return;
        int run = s_run;
        s_isRunning = true;
        try
        {
            while (Inventory.InstanceReadonly is { AvailableLevelUp: true })
            {
                // A closing screen goes first, and the last reward shall be seen to arrive.
                while (ScreenController.Instance.InTransition || DropSystem.Active)
                    await 0f;
                if (run != s_run || !IsFree)
                    return;
                await ScreenController.Screen<LevelUpScreen>().Show().WaitForClose();
            }
        }
        finally
        {
            if (run == s_run)
                s_isRunning = false;
        }
    }

    /// <summary>For a start of the game: locks of the last run hold nothing any more.</summary>
    public static void Init()
    {
        s_run++;
        s_locks = 0;
        s_isRunning = false;
    }

    static bool IsFree => !Locked && !TutorialSystem.active && ScreenController.Instance.IsScreen<MainScreen>();

    sealed class AutoScreenLock(int run) : ILockable
    {
        public bool Locked => AutoScreenSystem.Locked;

        public LockInstance Take() => Lock();

        public LockInstance Lock()
        {
            s_locks++;
            return new(this);
        }

        public void Unlock(LockInstance token)
        {
            if (run == s_run)
                s_locks--;
        }
    }
}
