using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Spending;

namespace Corvane.Town;

// A free lot can have one of two marks, which replace each other:
// - A point, if the player can build the decoration now and pay for it. While a tooltip offers to build a decoration, all other free lots have one.
// - A bubble with a picture, if the decoration is new to the player and there is no reason for a point.
public sealed partial class CityDecorationBehaviour
{
    /// <summary>Whether the tooltips stay as they are, because the player is buying missing items for the construction.</summary>
    bool _lockUpdateTooltips;

    bool IsFree => District.Unlocked && !IsBuilt && !profileSlot.BuildInProgress;

    /// <summary>Whether the decoration has become available and the player hasn't looked at it since.</summary>
    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot has a point while a tooltip offers to build another decoration. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point at any time, because the player can build the decoration now and has enough to pay for it.</summary>
    bool CanShowEnoughPoint => IsFree && CanBuildNow && Inventory.InstanceReadonly.Enough(slotData.cost);

    public override void UpdateTooltips()
    {
        // The tooltip that offers to build the decoration stays open when the player's items change.
        if (_lockUpdateTooltips || activeTooltip is BuildDecorationTooltip { Shown: true })
            return;
        if (IsFree)
        {
            bool keepsPoint = activeTooltip is DecorationPointTooltip && GameScenePlayerCity.Get(Scene) is { ArePointsShown: true };
            if (keepsPoint || CanShowEnoughPoint)
                ShowPoint();
            else
                ReplacePoint();
        }
        base.UpdateTooltips();
    }

    /// <summary>Shows the point while a tooltip offers to build the active decoration, which gets none itself. Called for all lots.</summary>
    public void ShowPoint(CityDecorationBehaviour active)
    {
        if (active != this)
            ShowPoint();
    }

    /// <summary>Removes the point when that tooltip has closed, unless the lot has one at any time.</summary>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            ReplacePoint();
    }

    /// <summary>Returns whether the player has enough for the construction. If not, offers to buy the rest, and keeps the tooltips in the meantime.</summary>
    async Task<bool> EnsureEnough(ItemStack[] cost)
    {
        bool hasEnough = false;
        _lockUpdateTooltips = true;
        try
        {
            hasEnough = await UserGlobal.EnsureEnough(cost, LocationType.City);
            return hasEnough;
        }
        finally
        {
            _lockUpdateTooltips = false;
            if (!hasEnough)
                UpdateTooltips();
        }
    }

    /// <summary>Marks the free lot with a point, or updates the point that is already there.</summary>
    void ShowPoint()
    {
        if (activeTooltip is DecorationPointTooltip current)
            current.UpdateState();
        else if (CanShowPoint)
            SetMark(new DecorationPointTooltip());
    }

    /// <summary>Shows the bubble if the decoration is new. Otherwise, only removes the point.</summary>
    void ReplacePoint()
    {
        if (CanShowBubble)
            ShowBubble();
        else
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    /// <summary>Marks the lot with a bubble if its decoration is new.</summary>
    void ShowBubble()
    {
        if (CanShowBubble && activeTooltip is not DecorationBubbleTooltip)
            SetMark(new DecorationBubbleTooltip(slotData.mainView.guid));
    }

    void SetMark(EntityTooltipBase mark)
    {
        SetActiveTooltip(AddTooltip(mark));
        mark.Show(this).Forget();
    }

    /// <summary>Marks the decoration as new once all its requirements are met. Follows the changes of the town and of the player's level.</summary>
    void OnCityChanged()
    {
        if (!District.Unlocked || AnyRequirements)
            return;
        // The requirements stay met, so no further changes matter. OnSpawn has made these subscriptions, and it is harmless to end them twice.
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.RemoveAction(OnCityChanged);
        MarkUnseen().Forget();
    }

    async Task MarkUnseen()
    {
        if (IsBuilt || IsUnseen)
            return;
        await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = true };
        ShowBubble();
    }
}
