using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Opens screens by itself when there is something to tell and only the counters are open: so far a new level.</summary>
/// <remarks>It is asked whenever that may be so, and does nothing while it is locked or already at work.</remarks>
public static class AutoScreenSystem
{
    static readonly PerRun<Turn> Run = new(() => new());

    /// <summary>Nothing more opens by itself for now.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;

    /// <summary>Nothing opens by itself until the lock is released.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    public static async Task TryShowScreens()
    {
        var (run, turn) = (GameRun.Current, Run.Value);
        if (turn.IsTaken || turn.Locked)
            return;
        turn.IsTaken = true;
        try
        {
            while (Inventory.InstanceReadonly is { AvailableLevelUp: true })
            {
                // A closing screen goes first, and the last reward shall be seen to arrive.
                while (ScreenController.Instance.InTransition || DropSystem.Active)
                    await 0f;
                if (run.IsOver || !IsFree)
                    return;
                await ScreenController.Screen<LevelUpScreen>().Show().WaitForClose();
            }
        }
        finally
        {
            turn.IsTaken = false;
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    static bool IsFree => !Locked && !TutorialSystem.active && ScreenController.Instance.IsScreen<MainScreen>();

    sealed class Turn : NestedLock
    {
        /// <summary>Screens are being opened already.</summary>
        public bool IsTaken { get; set; }

        protected override void SetLocked(bool locked) { }
    }
}
