using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// The mark of a free lot. If the decoration is new to the player, it is a bubble with the decoration's picture. If the player can build the decoration and pay
// for it, it is a point. While a tooltip offers to build one of the decorations, all others have points.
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

    /// <summary>Removes the point when the offer has closed.</summary>
    /// <param name="active">The decoration that was offered. The mark of its own lot doesn't change.</param>
    public void HidePoint(CityDecorationBehaviour active)
    {
        // A decoration that the player can pay for keeps its point.
        if (active != this && !CanShowEnoughPoint)
            UpdateMark();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowBubble();
    }

    /// <summary>Chooses the mark. Called whenever the player's items change.</summary>
    void UpdateMark()
    {
        if (CanShowEnoughPoint)
            ShowPoint();
        else if (activeTooltip is DecorationPointTooltip point && IsAnyOffered)
            point.UpdateState();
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
