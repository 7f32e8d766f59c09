using Corvane.Gui.Town;
using Corvane.Gui.World;

namespace Corvane.Town;

// A free lot can have one of two marks, which replace each other:
// - A point, if the player can build the decoration now and pay for it. While a tooltip offers to build a decoration, all other free lots have one.
// - A bubble with a picture, if the decoration is new to the player. If there are reasons for both, the point appears when the player's items next change.
public sealed partial class CityDecorationBehaviour
{
    public IEnumerable<CityDecorationBehaviour> AllDecorations => GameScenePlayerCity.Get(Scene)?.GetSlots<CityDecorationBehaviour>() ?? [];

    /// <summary>Whether a tooltip offers to build this or another decoration.</summary>
    public bool IsAnyOffered => AllDecorations.Any(decoration => decoration.IsOffered);

    bool IsOffered => activeTooltip is BuildDecorationTooltip { Shown: true };

    bool IsFree => District.Unlocked && !IsBuilt && !profileSlot.BuildInProgress;

    /// <summary>Whether the district is unlocked and all requirements for the decoration are met. Once this is true, it stays true.</summary>
    bool IsAvailable => District.Unlocked && !AnyRequirements;

    /// <summary>Whether the decoration has become available and the player hasn't looked at it since.</summary>
    bool IsUnseen => PlayerCity.InstanceReadonly.unseenDecors.Contains(sceneId);

    bool CanShowBubble => IsFree && IsUnseen;

    /// <summary>Whether the lot can have a point at all. False for lots that aren't visible yet.</summary>
    bool CanShowPoint => IsFree && CanShow;

    /// <summary>Whether the lot has a point even without an offer, because the player can build the decoration now and pay for it.</summary>
    bool CanShowEnoughPoint => IsFree && CanBuildNow && Inventory.InstanceReadonly.Enough(slotData.cost);

    /// <summary>Marks the lot with a point if it is free, or updates the point that is already there.</summary>
    /// <param name="active">The decoration whose offer has opened, or null. Its own lot gets no point.</param>
    public void ShowPoint(CityDecorationBehaviour? active = null)
    {
        if (active == this)
            return;
        if (activeTooltip is DecorationPointTooltip current)
            current.UpdateState();
        else if (CanShowPoint)
            SetMark(new DecorationPointTooltip());
    }

    /// <summary>Removes the point, unless the lot has one even without an offer. If the decoration is new, a bubble takes its place.</summary>
    /// <param name="active">The decoration whose offer has closed, or null. The mark of its own lot doesn't change.</param>
    public void HidePoint(CityDecorationBehaviour? active = null)
    {
        if (active == this || CanShowEnoughPoint)
            return;
        ShowBubble();
        (activeTooltip as DecorationPointTooltip)?.Close();
    }

    protected override Task OnSpawn()
    {
        if (!IsAvailable)
        {
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
            OwnWhileSpawned(Inventory.LevelObserver.Follow(OnCityChanged));
        }
        return base.OnSpawn();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowBubble();
    }

    /// <summary>Shows the mark of a free lot when the player's items have changed.</summary>
    void UpdateMark()
    {
        // While another decoration is offered, the lot keeps its point.
        if (CanShowEnoughPoint || activeTooltip is DecorationPointTooltip && IsAnyOffered)
            ShowPoint();
        else
            HidePoint();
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

    /// <summary>Marks the decoration as new as soon as it is available. Then stops following the town and the player's level.</summary>
    void OnCityChanged()
    {
        if (!IsAvailable)
            return;
        PlayerCity.Changed -= OnCityChanged;
        Inventory.LevelObserver.Changed -= OnCityChanged;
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
