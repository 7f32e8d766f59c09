using Corvane.Farm;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Runs the tales: starts each one when its requirements are met, and shows its objects in the world.</summary>
/// <remarks>This part knows the running tale. The part Next starts it, Actions and Timers advance it, and World and Playing show it.</remarks>
public sealed partial class GameSceneTales : WorldComponent<GameSceneTales>
{
    /// <summary>Raised when a tale starts or resumes, and after each completed action. The last action ends the tale.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    public TaleData? ActiveTale { get; private set; }

    /// <summary>How many letters of the running tale's inscription the player has found. This is the progress of the tale.</summary>
    public int CurrentRewardAmount => ActiveTale is { } tale ? Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(tale.rewardItem!, 1)) : 0;

    /// <summary>The number of letters that the last reward of the running tale requires. 0 if no tale is running.</summary>
    public int TotalRewardAmount => ActiveTale?.TotalRewardAmount ?? 0;

    /// <summary>Whether the player will have enough letters for the last reward even without further timed actions. True if no tale is running.</summary>
    public bool EnoughtRewards => Module.progress?.IsLastRewardSure ?? true;

    /// <summary>Whether a tale is running, or the player has completed one and is waiting for the next.</summary>
    public bool CanShowTaleButton => ActiveTale is not null || Module.HasCompletedAnyTale && _pendingTales.Count > 0;

    public bool CanCompleteAnyAction => ActiveTale is { } tale && tale.Actions.Any(action => Module.CanCompleteAction(action, checkRewarded: false));

    /// <summary>Returns whether the stack consists of the item that the actions of the running tale cost.</summary>
    public bool IsActiveTaleCost(ItemStack stack) => ActiveTale?.costItem?.Equals(stack.specialItem) == true;

    /// <summary>Returns whether the stack consists of letters for the running tale's inscription.</summary>
    public bool IsActiveTaleReward(ItemStack stack) => ActiveTale?.rewardItem?.Equals(stack.specialItem) == true;

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>Whether the player has logged out or the game has restarted, so that code must not continue after an await.</summary>
    bool IsGone => IsDestroyed || Profile.current == null;

    public override void WorldLoaded()
    {
        Own(StopTimers);
        // In the order in which the tales take place, because only the latest animation of each object plays.
        PlayAnimations([.. TaleData.AllEnabled.OrderBy(tale => tale.level)]);
        if (Module.progress is { } progress)
            StartTale(progress.id);
        else
            WaitNextTaleStart();
    }

    /// <summary>Makes a tale the running one, after its start or when the world is loaded.</summary>
    void StartTale(TaleData tale)
    {
        ActiveTale = tale;
        EventManager.Instance.Dispatch(new Changed());
        UpdateActionTimers();
        ShowTooltip(tale);
    }

    /// <summary>Updates the objects, animations and timers of the running tale after one of its actions.</summary>
    async Task UpdateTale(TaleData tale)
    {
        // Add new objects before removing those that they replace.
        await SpawnEntitiesAsync(tale);
        await DestroyEntities(tale);
        if (IsGone)
            return;
        UpdateActionTimers();
        PlayAnimations(tale);
        ShowTooltip(tale);
    }

    /// <summary>Ends the running tale after its last action, and waits for the next one.</summary>
    /// <param name="showEnd">Shows the tale's last scenario and screen, when objects that the tale no longer needs are gone.</param>
    async Task CompleteTale(TaleData tale, Func<Task> showEnd)
    {
        await DestroyEntities(tale);
        if (IsGone)
            return;
        UpdateActionTimers();
        CloseTooltip();
        await ChangeRiver(tale, TerrainType.Default);
        if (IsGone)
            return;
        await showEnd();
        if (IsGone)
            return;
        ActiveTale = null;
        // Some objects appear at the end of a tale, and stay in the world.
        SpawnEntities(tale).Forget();
        WaitNextTaleStart();
    }
}
