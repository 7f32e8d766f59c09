using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// The mark of a free lot:
// - A point, if the player can build the decoration and pay for it. While a tooltip offers to build one of the decorations, all other lots have points.
// - Otherwise a bubble with the decoration's picture, if the decoration is new to the player.
public sealed partial class CityDecorationBehaviour
{
    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot can have a point while another decoration is offered. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point at any time, because the player can build the decoration and pay for it.</summary>
    bool CanShowEnoughPoint => CanShowPoint && !AnyRequirements && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Shows the point, or updates it if it is already there.</summary>
    /// <param name="active">The decoration that a tooltip offers, or null. Its own lot gets no point.</param>
    public void ShowPoint(CityDecorationBehaviour? active = null)
    {
        if (activeTooltip is DecorationPointTooltip point)
            point.UpdateState();
        else if (CanShowPoint && active != this)
            ReplaceMark(new DecorationPointTooltip());
    }

    /// <summary>Removes the point when the offer has closed, unless the player can pay for this decoration, too.</summary>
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

    /// <summary>Shows the mark that the lot must have now. Called whenever the player's items change.</summary>
    void UpdateMark()
    {
        // A point that the lot only has because of an offer stays until the offer closes.
        if (CanShowEnoughPoint || (activeTooltip is DecorationPointTooltip && IsAnyOffered))
            ShowPoint();
        else if (CanShowBubble)
            ShowBubble();
        else
            (activeTooltip as DecorationPointTooltip)?.Close();
    }

    /// <summary>Shows the bubble if the decoration is new, even in place of a point. The next call of <see cref="UpdateMark"/> can replace it again.</summary>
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
