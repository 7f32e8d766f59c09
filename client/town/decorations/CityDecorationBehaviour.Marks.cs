using Corvane.Gui.Town;

namespace Corvane.Town;

// The mark above a free lot. The first rule that applies decides:
// 1. If the player can build the decoration and pay for it, the lot has a point.
// 2. While another decoration is offered, the lot has a point, too. DecorationPointTooltip calls ShowPoint and HidePoint for this.
// 3. If the decoration is new to the player, the lot has a bubble. A decoration is new from the time when it becomes available until a click on its lot.
public sealed partial class CityDecorationBehaviour
{
    /// <summary>Ends the subscriptions that wait until the decoration is available. Null if it already was when the lot was spawned.</summary>
    Action? _stopWaiting;

    /// <summary>Whether the district is unlocked and all requirements for the decoration are met. Once this is true, it stays true.</summary>
    bool IsAvailable => District.Unlocked && !AnyRequirements;

    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot can have a point at all. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point because the player can build the decoration and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    public void ShowPoint()
    {
        if (activeTooltip is DecorationPointTooltip point)
            point.UpdateState();
        else if (CanShowPoint)
            AddActiveTooltip(new DecorationPointTooltip()).Show(this).Forget();
    }

    /// <summary>Called when no decoration is offered any more. If the lot only had a point because of that, removes it or shows the bubble instead.</summary>
    public void HidePoint()
    {
        if (!CanShowEnoughPoint)
            UpdateMark();
    }

    protected override Task OnSpawn()
    {
        if (!IsAvailable)
        {
            _stopWaiting = PlayerCity.Follow(OnCityChanged) + Inventory.LevelObserver.Follow(OnCityChanged);
            OwnWhileSpawned(_stopWaiting);
        }
        return base.OnSpawn();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // A lot that appears announces a new decoration first, even if the player can pay for it. The next UpdateMark replaces the bubble with a point.
        ShowBubble();
    }

    /// <summary>Marks the decoration as new as soon as it is available. Then stops waiting, so that it isn't new again after a click.</summary>
    void OnCityChanged()
    {
        if (!IsAvailable)
            return;
        _stopWaiting?.Invoke();
        MarkUnseen().Forget();
    }

    async Task MarkUnseen()
    {
        if (IsBuilt || IsUnseen)
            return;
        await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = true };
        ShowBubble();
    }

    /// <summary>Chooses the mark again. Called whenever the player's items change.</summary>
    void UpdateMark()
    {
        var point = activeTooltip as DecorationPointTooltip;
        // A point stays while another decoration is offered. IsAnyOffered comes last, because it checks all lots.
        if (CanShowEnoughPoint || (point != null && IsAnyOffered))
            ShowPoint();
        else if (CanShowBubble)
            ShowBubble();
        else
            // A bubble isn't removed here. It is only outdated after a click on the lot, and the offer to build then replaces it.
            point?.Close();
    }

    void ShowBubble()
    {
        if (CanShowBubble && activeTooltip is not DecorationBubbleTooltip)
            AddActiveTooltip(new DecorationBubbleTooltip(slotData.mainView.guid)).Show(this).Forget();
    }
}
