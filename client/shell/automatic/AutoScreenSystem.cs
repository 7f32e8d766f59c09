using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Opens screens by itself, one after the other, when there is something to tell.</summary>
/// <remarks>It is asked whenever that may be so, and does nothing while it is locked or already at work.</remarks>
public static partial class AutoScreenSystem
{
    /// <summary>What may open, the most urgent first. Each gives the task of its screen, or null when it has nothing to tell.</summary>
    static readonly Func<Task?>[] Sources =
    [
        FinishPurchases,
        ThankForMove,
        EndSeason,
        OpenChest,
        ShowLevelUp,
        FinishEvent,
        ShowSeason,
        ShowOffer,
        ShowFarmDog,
        StartTale,
        CompleteQuests,
        StartQuest,
        RunJob,
    ];

    /// <summary>They outlive a restart: what asked for one may be the reason for it.</summary>
    static readonly List<IAutoScreenJob> Jobs = [];

    static readonly PerRun<Turn> Run = new(() => new());

    /// <summary>Nothing more opens by itself for now.</summary>
    public readonly record struct Complete : EventManager.IEvent;

    public static bool Locked => Run.Value.Locked;

    public static bool InProgress => Run.Value.IsTaken;

    /// <summary>Only the counters are open.</summary>
    public static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    /// <summary>The player is being taught, or has something of the farm in hand. Both ask again when they end.</summary>
    static bool IsPlayerBusy => TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Prepares the process, once.</summary>
    public static void Initialize() => AddJob(new StoreGiftScreenBehaviour());

    /// <summary>Nothing opens by itself until the lock is released.</summary>
    public static LockInstance Lock() => Run.Value.Lock();

    /// <param name="job">What is to be shown.</param>
    /// <param name="checkRepeat">Not if the same is waiting already.</param>
    public static void AddJob(IAutoScreenJob job, bool checkRepeat = false)
    {
        if (!checkRepeat || !Jobs.Contains(job))
            Jobs.Add(job);
    }

    /// <inheritdoc cref="AddJob"/>
    public static void AddJobAndTryShow(IAutoScreenJob job, bool checkRepeat = false)
    {
        AddJob(job, checkRepeat);
        TryShowScreens().Forget();
    }

    public static async Task TryShowScreens()
    {
        var (run, turn) = (GameRun.Current, Run.Value);
        if (turn.IsTaken || IsPlayerBusy)
            return;
        if (turn.Locked)
        {
            EventManager.Instance.Dispatch(new Complete());
            return;
        }
        turn.IsTaken = true;
        try
        {
            while (await MayShow(run) && TryShowScreen() is { } shown)
                await shown;
            if (!run.IsOver)
            {
                TryStartTutorial();
                QuestSystem.UpdateCompleteStatus();
            }
        }
        finally
        {
            (turn.IsTaken, turn.HadEnough) = (false, false);
            if (!run.IsOver)
                EventManager.Instance.Dispatch(new Complete());
        }
    }

    /// <summary>Shows only what is for sale or over, when something of that changes or the player pauses.</summary>
    /// <param name="idle">The player pauses: an event isn't ended then.</param>
    public static async Task TryShowPromoScreen(bool idle)
    {
        var (run, turn) = (GameRun.Current, Run.Value);
        if (turn.IsTaken || turn.Locked || IsPlayerBusy || !IsMainScreen)
            return;
        turn.IsTaken = true;
        bool wasShown = false;
        try
        {
            if (!idle && PromoSystem.TryFinishEvent() is { } finish)
                await finish;
            if (!run.IsOver && PromoSystem.TryShowScreen() is { } offer)
            {
                wasShown = true;
                await PromoSystem.WaitForPurchase(offer);
            }
        }
        finally
        {
            turn.IsTaken = false;
        }
        if (run.IsOver)
            return;
        if (wasShown)
            TryShowScreens().Forget();
        else
            EventManager.Instance.Dispatch(new Complete());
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

    /// <summary>A closing screen goes first, the last reward shall be seen to arrive, and nothing comes between the player and what they drag.</summary>
    static async Task<bool> MayShow(GameRun run)
    {
        do
            await 0f;
        while (ScreenController.Instance.InTransition || DropSystem.Active || WorldController.Touch != null);
        return !run.IsOver && !Locked && !IsPlayerBusy;
    }

    /// <summary>What was paid for comes before everything else.</summary>
    static Task? FinishPurchases()
    {
        var store = IAPManager.Instance;
        return store.IsWaitForPurchaseResult ? store.WaitForPurchase() : store.AnyPendingProducts ? store.ValidatePendingPurchases() : null;
    }

    static Task? ThankForMove()
    {
        if (PlayerMap.InstanceReadonly is not { HasMigrationReward: true })
            return null;
        Run.Value.HadEnough = true;
        return MigrationAwardsScreen.ShowAwardScreen();
    }

    /// <summary>Before its chests are opened.</summary>
    static Task? EndSeason() => GameSceneSeasonPass.Get() is { FinishedData: not null } season && IsMainScreen ? season.TryShowWindow() : null;

    static Task? OpenChest() => Inventory.InstanceReadonly?.pendingChests is [var chest, ..] ? OpenChest(chest) : null;

    static async Task OpenChest(PendingChestData pending)
    {
        if (pending.chest is SurpriseDecorChest surprise)
        {
            await GameSceneBureau.OpenPendingSurpriseDecorChest(surprise);
            return;
        }
        var response = await new Inventory.OpenChestRequest { chestData = pending };
        IReadOnlyList<ItemStack> rewards = response.rewards ?? [];
        if (rewards.FirstOrDefault(stack => stack.stackType == StackType.CitySlotSkin) is { exists: true } look)
            await ScreenController.Screen<AwardSkinScreen>().Show(look.citySlotSkin).WaitForClose();
        else
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(pending.chest!, rewards)).WaitForClose();
    }

    static Task? ShowLevelUp() =>
        Inventory.InstanceReadonly is { AvailableLevelUp: true } ? ScreenController.Screen<LevelUpScreen>().Show().WaitForClose() : null;

    static Task? FinishEvent()
    {
        if (!IsMainScreen || PromoSystem.TryFinishEvent() is not { } finish)
            return null;
        Run.Value.HadEnough = true;
        return finish;
    }

    static Task? ShowSeason() => !TutorialSystem.active && IsMainScreen && GameSceneSeasonPass.Get() is { NeedToShowWindow: true } season ? season.TryShowWindow() : null;

    static Task? ShowOffer() =>
        !Run.Value.HadEnough && IsMainScreen && PromoSystem.TryShowScreen() is { } offer ? PromoSystem.WaitForPurchase(offer) : null;

    // These may play a scene. It would wait for the tutorial, and the tutorial for it.

    static Task? ShowFarmDog() => !TutorialSystem.active && IsMainScreen && GameSceneFarmDog.Get() is { CanShowAutoScreens: true } farm ? farm.TryShowDoghouseBuildStart() : null;

    /// <summary>Its first scene is a story of its own: no quest tells another one right after it.</summary>
    static Task? StartTale()
    {
        if (TutorialSystem.active || !IsMainScreen || GameSceneTales.Get() is not { HasNextTale: true } tales)
            return null;
        Run.Value.HadEnough = true;
        return tales.StartNextTale();
    }

    static Task? CompleteQuests() => !TutorialSystem.active && QuestSystem.CanAutoCompleteAny ? QuestSystem.AutoCompleteQuests() : null;

    /// <summary>One story at a time: before the next one the player shall play again.</summary>
    static Task? StartQuest()
    {
        if (TutorialSystem.active || !IsMainScreen || Run.Value.HadEnough || !QuestSystem.CanAutoStartAnyScenario(out var quest))
            return null;
        Run.Value.HadEnough = true;
        return quest.Start();
    }

    /// <summary>Of those with the same priority, the one that has waited longest.</summary>
    static Task? RunJob()
    {
        if (!IsMainScreen || Jobs.Where(job => job.CanProcess()).MinBy(job => job.Priority) is not { } next)
            return null;
        Jobs.Remove(next);
        return next.Process();
    }

    sealed class Turn : NestedLock
    {
        /// <summary>Screens are being opened already.</summary>
        public bool IsTaken { get; set; }

        /// <summary>The player has just got something great. Nothing shall be asked of them right after that.</summary>
        public bool HadEnough { get; set; }

        protected override void SetLocked(bool locked) { }
    }
}
