using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Shell;

/// <summary>Opens screens by itself when there is something to tell and only the counters are open.</summary>
/// <remarks>It is asked whenever that may be so, and does nothing while it is locked or already at work.</remarks>
public static class AutoScreenSystem
{
    /// <summary>What may open, the most urgent first. Each gives the task of its screen, or null when it has nothing to tell.</summary>
    static readonly Func<Task?>[] Sources =
    [
        ShowLevelUp,
        ShowFarmDog,
    ];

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
            while (await MayShow(run) && TryShowScreen() is { } shown)
                await shown;
        }
        finally
        {
            turn.IsTaken = false;
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    /// <summary>Opens the most urgent screen.</summary>
    /// <returns>Ends with it; null when there is nothing to tell.</returns>
    public static Task? TryShowScreen()
    {
        foreach (var source in Sources)
            if (source() is { } shown)
                return shown;
        return null;
    }

    /// <summary>A closing screen goes first, and the last reward shall be seen to arrive.</summary>
    static async Task<bool> MayShow(GameRun run)
    {
        do
            await 0f;
        while (ScreenController.Instance.InTransition || DropSystem.Active);
        return !run.IsOver && !Locked && !TutorialSystem.active && ScreenController.Instance.IsScreen<MainScreen>();
    }

    static Task? ShowLevelUp() =>
        Inventory.InstanceReadonly is { AvailableLevelUp: true } ? ScreenController.Screen<LevelUpScreen>().Show().WaitForClose() : null;

    static Task? ShowFarmDog() => GameSceneFarmDog.Get() is { CanShowAutoScreens: true } farm ? farm.TryShowDoghouseBuildStart() : null;

    sealed class Turn : NestedLock
    {
        /// <summary>Screens are being opened already.</summary>
        public bool IsTaken { get; set; }

        protected override void SetLocked(bool locked) { }
    }
}
