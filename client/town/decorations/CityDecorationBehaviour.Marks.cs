using Corvane.Gui.Town;

namespace Corvane.Town;

// The mark above a free lot: a point if the player can build the decoration and pay for it, otherwise a bubble if the decoration is new.
// While another decoration is offered, all free lots have a point. DecorationPointTooltip calls ShowPoint and HidePoint for that.
public sealed partial class CityDecorationBehaviour
{
    /// <summary>Whether the lot has a bubble, unless it has a point.</summary>
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot has a point while another decoration is offered. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point even if nothing is offered, because the player can build the decoration and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Shows the point, or updates its icon.</summary>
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

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // A lot that appears announces a new decoration first, even if the player can pay for it. The next UpdateMark replaces the bubble with a point.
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
