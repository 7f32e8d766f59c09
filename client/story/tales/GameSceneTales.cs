using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Runs the tales: starts each one when its requirements are met, and shows its objects in the world.</summary>
/// <remarks>GameSceneTales.Next.cs chooses and starts the next tale. The other parts contain its actions, their timers, and its objects in the world.</remarks>
public sealed partial class GameSceneTales : WorldComponent<GameSceneTales>
{
    /// <summary>The object of the running tale that shows the tale's progress above it, or null.</summary>
    TaleEntityBehaviour? _tooltipEntity;

    /// <summary>Raised when a tale has started, and after each completed action. The last action also ends the tale.</summary>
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
        await RemoveOldEntities(tale);
        if (IsGone)
            return;
        UpdateActionTimers();
        PlayAnimations(tale);
        ShowTooltip(tale);
    }

    /// <summary>Ends the running tale after its last action, and waits for the next one.</summary>
    /// <param name="showEnd">Shows the tale's last scenario and screen, when objects that the tale no longer needs are gone. Null shows nothing.</param>
    async Task CompleteTale(TaleData tale, Func<Task>? showEnd = null)
    {
        await RemoveOldEntities(tale);
        if (IsGone)
            return;
        UpdateActionTimers();
        Utils.Take(ref _tooltipEntity).Alive()?.CloseTooltip();
        await ChangeRiver(tale, TerrainType.Default);
        if (showEnd != null && !IsGone)
            await showEnd();
        if (IsGone)
            return;
        ActiveTale = null;
        // Some objects appear at the end of a tale, and stay in the world.
        SpawnEntities(tale).Forget();
        WaitNextTaleStart();
    }

    /// <summary>Removes the objects that a tale no longer needs after an action.</summary>
    async Task RemoveOldEntities(TaleData tale)
    {
        if (IsGone)
            return;
        DestroyEntities(tale);
        // They are gone in the next frame.
        await 0f;
    }

    /// <summary>Changes the water level of the river behind a black screen. Only one tale is about the river, so this does nothing for all others.</summary>
    async Task ChangeRiver(TaleData tale, TerrainType type)
    {
        const float SecondsInTheDark = 1.5f;
        if (!tale.Equals(GlobalConfigs.Instance.tales.shallowWater))
            return;
        var night = await ScreenController.Screen<BlackScreen>().Show(BlackScreen.Data.Default with { duration = Duration.Zero });
        TerrainWorldComponent.Get(Scene)?.SetState(type);
        await Wait.RealSeconds(SecondsInTheDark);
        await ScreenController.Instance.Dismiss(night);
    }

    /// <summary>Shows the tale's progress above the first of its objects. If that was removed, another one takes its place.</summary>
    void ShowTooltip(TaleData tale)
    {
        _tooltipEntity = _tooltipEntity.Alive() ?? GetEntities(tale).FirstOrDefault(entity => entity.View != null);
        _tooltipEntity?.ShowTooltip();
    }
}
