using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// The mark above a free lot: a point if the player can build the decoration now and pay for it, otherwise a bubble with a picture if the decoration is new.
// While a tooltip offers to build a decoration, all other free lots have points.
public sealed partial class CityDecorationBehaviour
{
    enum Mark { None, Bubble, Point }

    /// <summary>The mark that the lot should have now. A lot that already has a point keeps it as long as a decoration is offered.</summary>
    Mark NeededMark =>
        CanShowEnoughPoint || activeTooltip is DecorationPointTooltip && IsAnyOffered ? Mark.Point
        : CanShowBubble ? Mark.Bubble
        : Mark.None;

    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot can have a point at all. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the player can build the decoration now and pay for it.</summary>
    bool CanShowEnoughPoint => IsFree && CanBuildNow && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Shows a point, unless this is the decoration that is now offered.</summary>
    public void ShowPoint(CityDecorationBehaviour active)
    {
        if (active != this)
            ShowMark(Mark.Point);
    }

    /// <summary>Shows the usual mark again when another decoration is no longer offered.</summary>
    public void HidePoint(CityDecorationBehaviour active)
    {
        if (active != this && !CanShowEnoughPoint)
            ShowMark(NeededMark);
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowBubble();
    }

    void ShowMark(Mark mark)
    {
        if (mark == Mark.None)
            (activeTooltip as DecorationPointTooltip)?.Close();
        else if (mark == Mark.Bubble)
            ShowBubble();
        else if (activeTooltip is DecorationPointTooltip current)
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

    // A decoration is new from the moment when it becomes available until the player clicks its lot.

    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    /// <summary>Whether the district is unlocked and all requirements for the decoration are met. Once this is true, it stays true.</summary>
    bool IsAvailable => District.Unlocked && !AnyRequirements;

    protected override Task OnSpawn()
    {
        if (!IsAvailable)
        {
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
            OwnWhileSpawned(Inventory.LevelObserver.Follow(OnCityChanged));
        }
        return base.OnSpawn();
    }

    /// <summary>Marks the decoration as new as soon as it is available. Then ends the subscriptions, because this must happen only once.</summary>
    void OnCityChanged()
    {
        if (!IsAvailable)
            return;
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.Changed -= OnCityChanged;
        MarkUnseen().Forget();
    }

    /// <summary>Stores that the decoration is new, and shows the bubble. If the player can pay, a point replaces it when the items next change.</summary>
    async Task MarkUnseen()
    {
        if (IsBuilt || IsUnseen)
            return;
        await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = true };
        ShowBubble();
    }
}
