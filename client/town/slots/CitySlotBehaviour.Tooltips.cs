using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// The tooltips above the lot. At most one of them is active. When it closes, UpdateTooltips chooses the next one, and SetActiveTooltip makes it the active
// one. Here, they are about skins. Derived classes override UpdateTooltips if others are more important.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The height of tooltips above the roof, in world units.</summary>
    protected const float TooltipHeight = .1f;

    /// <summary>Updates the tooltips when the next reward of a skin is ready. Stops when the lot is removed from its scene.</summary>
    Timer? _rewardTimer;

    protected EntityTooltipBase? activeTooltip { get => field.Alive(); private set; }

    /// <summary>The sign that shows the state of the construction. It is hidden while there is an <see cref="activeTooltip"/>.</summary>
    protected BuildEntityTooltip? buildTooltip { get; private set; }

    /// <summary>Whether a tooltip announces new skins. Only false for the order board.</summary>
    protected virtual bool CanShowSkinTooltip => true;

    /// <summary>Shows a tooltip if the player can collect a reward of a skin, or otherwise if the player has a new skin for the building.</summary>
    /// <remarks>Called after every change of the inventory, so it mustn't allocate memory if nothing is new.</remarks>
    public virtual void UpdateTooltips()
    {
        var reward = skinReward;
        bool canCollect = reward.HasReward && reward.CanCollectAny;
        if (reward.HasReward && !canCollect && Spawned)
        {
            _rewardTimer ??= new(UpdateTooltips);
            _rewardTimer.SetInterval(reward.NearRewardTime.TimeLeft, count: 1);
        }

        // A skin is new until the player has seen its tutorial.
        if (canCollect)
            ShowSkinTooltip(isNew: false, hasReward: true);
        else if (FirstSkinWithTutorial is null)
            (activeTooltip as CitySlotSkinTooltip)?.Close();
        else if (CanShowSkinTooltip)
            ShowSkinTooltip(isNew: true, hasReward: false);
    }

    /// <summary>Makes a tooltip the active one, and closes the previous one.</summary>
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

    /// <summary>Shows the next tooltip, or the sign of the construction.</summary>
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

    /// <summary>Shows the active tooltip again if it is about skins. Otherwise replaces it.</summary>
    void ShowSkinTooltip(bool isNew, bool hasReward)
    {
        var tooltip = activeTooltip as CitySlotSkinTooltip;
        if (tooltip == null)
        {
            tooltip = AddTooltip(new CitySlotSkinTooltip());
            SetActiveTooltip(tooltip);
        }
        tooltip.Show(this, isNew, hasReward).Forget();
    }
}
