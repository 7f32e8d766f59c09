using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// A free lot can have a mark: a point, or a bubble with the decoration's picture. UpdateMark chooses it whenever the player's items change.
// Two other events replace the mark at once:
// - A tooltip offers to build another decoration. Until it closes, the lot has a point.
// - The decoration becomes new to the player, or the model of its lot loads while it is new. The lot gets a bubble, even if it had a point.
public sealed partial class CityDecorationBehaviour
{
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot can have a point at all. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the player can build the decoration now and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Whether the lot has a point while another decoration is offered. It then keeps the point.</summary>
    bool HasPointForOffer => activeTooltip is DecorationPointTooltip && IsAnyOffered;

    /// <summary>Shows a point when a decoration is offered.</summary>
    /// <param name="active">The offered decoration. Its own lot gets no point.</param>
    public void ShowPoint(CityDecorationBehaviour active)
    {
        if (active != this)
            ShowPoint();
    }

    /// <summary>Chooses the mark again when the offer has closed. If the player can build this decoration and pay for it, its mark stays as it is.</summary>
    /// <param name="active">The decoration that was offered. The mark of its own lot doesn't change.</param>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            UpdateMark();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowBubble();
    }

    void UpdateMark()
    {
        if (CanShowEnoughPoint || HasPointForOffer)
            ShowPoint();
        else if (CanShowBubble)
            ShowBubble();
        else
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    void ShowPoint()
    {
        if (activeTooltip is DecorationPointTooltip current)
            current.UpdateState();
        else if (CanShowPoint)
            ReplaceMark(new DecorationPointTooltip());
    }

    void ShowBubble()
    {
        if (CanShowBubble && activeTooltip is not DecorationBubbleTooltip)
            ReplaceMark(new DecorationBubbleTooltip(slotData.mainView.guid));
    }

    void ReplaceMark(EntityTooltipBase mark)
    {
        SetActiveTooltip(AddTooltip(mark));
        mark.Show(this).Forget();
    }
}
