using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Spending;

namespace Corvane.Town;

// The tooltips above the lot. At most one of them is active at a time:
// 1. UpdateTooltips chooses it. Here, it is about skins. Derived classes override the method if other tooltips are more important.
// 2. SetActiveTooltip makes it the active one, in place of the previous one.
// 3. When it has closed, ShowNextTooltip begins again with step 1.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The height of tooltips above the roof, in world units.</summary>
    protected const float TooltipHeight = .1f;

    /// <summary>Updates the tooltips when the next reward of a skin is ready. <see cref="OnDespawn"/> stops the timer.</summary>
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
        if (reward.HasReward && reward.CanCollectAny)
        {
            ShowSkinTooltip(hasReward: true);
            return;
        }
        if (reward.HasReward && Spawned)
            (_rewardTimer ??= new(UpdateTooltips)).SetInterval(reward.NearRewardTime.TimeLeft, count: 1);

        // A skin is new until the player has seen its tutorial.
        if (FirstSkinWithTutorial is null)
            (activeTooltip as CitySlotSkinTooltip)?.Close();
        else if (CanShowSkinTooltip)
            ShowSkinTooltip(hasReward: false);
    }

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

    /// <summary>Adds a tooltip above the roof, and makes it the active one. The caller then shows it.</summary>
    protected T AddActiveTooltip<T>(T tooltip) where T : EntityTooltipBase
    {
        SetActiveTooltip(AddTooltip(tooltip));
        return tooltip;
    }

    /// <summary>Shows another tooltip after the active one has closed. Derived classes can add those that <see cref="UpdateTooltips"/> ignores.</summary>
    protected virtual void ShowNextTooltip() => UpdateTooltips();

    /// <summary>Adds the sign of a construction site or an empty lot. <see cref="BuildEntityTooltip.Show"/> explains the parameters.</summary>
    protected async Task CreateBuildTooltip(Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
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

    /// <summary>Lets the player pay diamonds to end the waiting time of a construction. The sign then shows that it can be finished.</summary>
    /// <returns>False if the player can't or doesn't want to pay.</returns>
    protected async Task<bool> PaySpeedup(Timestamp finishTime, RequestBase request)
    {
        using var busy = Lock();
        bool isPaid = await UserGlobal.SendRequestIfEnough(SharedUtils.GetSpeedupCashCost(finishTime), request, LocationType.City, finishTime);
        if (isPaid)
            buildTooltip.Alive()?.StopTimer();
        return isPaid;
    }

    protected Task ShowName() => (ui.GetEntityTooltip<EntityReadyTooltip>() ?? AddTooltip(new EntityReadyTooltip())).Show(this);

    /// <summary>Adds a tooltip above the roof. Tooltips about skins stay inside the window.</summary>
    protected T AddTooltip<T>(T tooltip) where T : EntityTooltipBase => ui.AddUI(tooltip, TooltipHeight, (tooltip as BaseCitySlotSkinTooltip)?.Bubble);

    void OnActiveTooltipClosed()
    {
        // The tooltip is forgotten first. Otherwise, UpdateTooltips would take it for one that is still open.
        activeTooltip?.OnClosed -= OnActiveTooltipClosed;
        activeTooltip = null;
        ShowNextTooltip();
        UpdateBuildTooltip();
    }

    void UpdateBuildTooltip() => buildTooltip.Alive()?.Object.Active = activeTooltip == null;

    /// <summary>Announces a reward to collect, or otherwise a new skin. If the active tooltip is about skins, it only changes its topic.</summary>
    void ShowSkinTooltip(bool hasReward)
    {
        var tooltip = activeTooltip as CitySlotSkinTooltip ?? AddActiveTooltip(new CitySlotSkinTooltip());
        tooltip.Show(this, isNew: !hasReward, hasReward).Forget();
    }
}
