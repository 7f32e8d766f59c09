using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// The tooltips above the lot. They are about skins, unless a derived class shows others.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The height of tooltips above the roof, in world units.</summary>
    protected const float TooltipHeight = .1f;

    /// <summary>The timer that updates the tooltips when the next reward of a skin is ready, and the moment at which it ends.</summary>
    Timer? _rewardTimer;
    Timestamp _rewardTime;

    /// <summary>The current tooltip, or null. There is only one at a time.</summary>
    protected EntityTooltipBase? activeTooltip { get => field.Alive(); private set; }

    /// <summary>Whether a tooltip announces new skins. Only false for the order board.</summary>
    protected virtual bool CanShowSkinTooltip => true;

    /// <summary>The sign that shows the state of the construction. It is hidden while there is an <see cref="activeTooltip"/>.</summary>
    protected BuildEntityTooltip? buildTooltip { get; private set; }

    /// <summary>Shows a tooltip if the player can collect a reward of a skin, or otherwise if the player has a new skin for the building.</summary>
    /// <remarks>Called after every change of the inventory, so it mustn't allocate memory if nothing is new.</remarks>
    public virtual void UpdateTooltips()
    {
        var reward = skinReward;
        if (reward.HasReward && reward.CanCollectAny)
        {
            EnsureSkinTooltip().Show(this, isNew: false, hasReward: true).Forget();
            return;
        }
        if (reward.HasReward)
            ScheduleUpdate(reward.NearRewardTime);
        // A skin is new until the player has seen its tutorial.
        bool hasNewSkin = FirstSkinWithTutorial is not null;
        if (!hasNewSkin)
            (activeTooltip as CitySlotSkinTooltip)?.Close();
        else if (CanShowSkinTooltip)
            EnsureSkinTooltip().Show(this, isNew: true, hasReward: false).Forget();
    }

    /// <summary>Makes a tooltip the current one of this lot, and closes the previous one.</summary>
    protected virtual void SetActiveTooltip(EntityTooltipBase tooltip)
    {
        if (activeTooltip is { } old)
        {
            old.OnClosed -= OnActiveTooltipClosed;
            old.Close();
        }
        activeTooltip = tooltip;
        tooltip.OnClosed += OnActiveTooltipClosed;
        UpdateBuildTooltip();
    }

    /// <summary>Shows the next tooltip or sign when the current one has closed.</summary>
    protected virtual void OnActiveTooltipClosed()
    {
        // The tooltip is forgotten first. Otherwise, UpdateTooltips would take it for one that is still open.
        activeTooltip?.OnClosed -= OnActiveTooltipClosed;
        activeTooltip = null;
        UpdateTooltips();
        UpdateBuildTooltip();
    }

    /// <summary>Shows the sign of a construction site or an empty lot. <see cref="BuildEntityTooltip.Show"/> explains the parameters.</summary>
    protected async Task ShowBuildTooltip(Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        buildTooltip = AddTooltip(new BuildEntityTooltip());
        await buildTooltip.Show(this, end, duration, finishCost, onComplete);
        UpdateBuildTooltip();
    }

    /// <summary>Closes the sign of the construction, and the offer to skip the waiting time.</summary>
    protected void CloseBuildTooltip()
    {
        (activeTooltip as SpeedupTooltip)?.Close();
        buildTooltip.Alive()?.Close();
        buildTooltip = null;
    }

    protected Task ShowName() => (ui.GetEntityTooltip<EntityReadyTooltip>() ?? AddTooltip(new EntityReadyTooltip())).Show(this);

    /// <summary>Adds a tooltip above the roof. Tooltips about skins stay inside the window.</summary>
    protected T AddTooltip<T>(T tooltip) where T : EntityTooltipBase => ui.AddUI(tooltip, TooltipHeight, (tooltip as BaseCitySlotSkinTooltip)?.Bubble);

    void UpdateBuildTooltip() => buildTooltip.Alive()?.Object.Active = activeTooltip == null;

    /// <summary>Returns the current tooltip if it is about skins. Otherwise replaces it with a new one, which the caller must show.</summary>
    CitySlotSkinTooltip EnsureSkinTooltip()
    {
        if (activeTooltip is CitySlotSkinTooltip current)
            return current;
        var tooltip = AddTooltip(new CitySlotSkinTooltip());
        SetActiveTooltip(tooltip);
        return tooltip;
    }

    /// <summary>Updates the tooltips again at this time, unless the lot is removed from its scene before.</summary>
    void ScheduleUpdate(Timestamp time)
    {
        if (_rewardTime == time && _rewardTimer is { IsCompleted: false })
            return;
        _rewardTime = time;
        Timer.SetTimeout(ref _rewardTimer, UpdateTooltips, time);
        OwnWhileSpawned(_rewardTimer!.Stop);
    }
}
