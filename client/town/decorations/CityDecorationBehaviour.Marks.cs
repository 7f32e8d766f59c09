using Corvane.Gui.Town;

namespace Corvane.Town;

// The mark of a free lot, which UpdateMark chooses:
// - A point, if the player can build the decoration and pay for it. Otherwise a bubble with its picture, if the decoration is new to the player.
// - While a tooltip offers to build one of the decorations, the other lots have points, too.
public sealed partial class CityDecorationBehaviour
{
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot gets a point while another decoration is offered. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot gets a point even without an offer, because the player can build the decoration and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Shows the point, or updates it if it is already there.</summary>
    /// <param name="active">The decoration that a tooltip offers, or null. Its own lot gets no point.</param>
    public void ShowPoint(CityDecorationBehaviour? active = null)
    {
        if (activeTooltip is DecorationPointTooltip point)
            point.UpdateState();
        else if (CanShowPoint && active != this)
            AddActiveTooltip(new DecorationPointTooltip()).Show(this).Forget();
    }

    /// <summary>Removes the point when no decoration is offered any more, unless it is the lot's own mark. A new decoration gets its bubble back.</summary>
    /// <param name="active">The decoration that was offered last. Its lot gets a mark when the tooltip has faded out.</param>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            UpdateMark();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // A new decoration first has its bubble, even if the player can pay for it. The next change of the player's items brings the point.
        ShowBubble();
    }

    /// <summary>Shows the mark that the lot must have now. Called whenever the player's items change.</summary>
    void UpdateMark()
    {
        if (CanShowEnoughPoint)
            ShowPoint();
        else if (activeTooltip is DecorationPointTooltip point && IsAnyOffered)
            // Another decoration is offered. HidePoint is called when the offer closes.
            point.UpdateState();
        else if (CanShowBubble)
            ShowBubble();
        else
            // Bubbles needn't be closed here. They stay until the player clicks the lot, which opens another tooltip.
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    /// <summary>Shows the bubble if the decoration is new to the player, even in place of a point.</summary>
    void ShowBubble()
    {
        if (CanShowBubble && activeTooltip is not DecorationBubbleTooltip)
            AddActiveTooltip(new DecorationBubbleTooltip(slotData.mainView.guid)).Show(this).Forget();
    }
}
