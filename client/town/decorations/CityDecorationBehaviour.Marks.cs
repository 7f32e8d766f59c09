using Corvane.Gui.Town;

namespace Corvane.Town;

// The mark above a free lot: a point if the player can build and pay for the decoration or while another one is offered, otherwise a bubble if it is new.
public sealed partial class CityDecorationBehaviour
{
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot has a point while another decoration is offered. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point even if nothing is offered, because the player can build the decoration and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Shows the point, or updates its icon.</summary>
    /// <param name="offered">The decoration that is offered, or null. Its own lot shows the offer instead.</param>
    public void ShowPoint(CityDecorationBehaviour? offered = null)
    {
        if (activeTooltip is DecorationPointTooltip point)
            point.UpdateState();
        else if (CanShowPoint && offered != this)
            AddActiveTooltip(new DecorationPointTooltip()).Show(this).Forget();
    }

    /// <summary>Removes a point that the lot only had because of an offer. If the decoration is new, its bubble appears instead.</summary>
    /// <param name="offered">The decoration that was offered. Its own lot gets a mark as soon as the offer has faded out.</param>
    public void HidePoint(CityDecorationBehaviour offered)
    {
        if (offered != this && !CanShowEnoughPoint)
            UpdateMark();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // When a lot appears, it first announces a new decoration. The next UpdateMark can replace the bubble with a point.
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
