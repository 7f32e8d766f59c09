using Corvane.Gui.Town;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration in the town, which is built once and has no levels. A click on its empty lot offers to build it.</summary>
/// <remarks>This part chooses the model and handles clicks. The others are about the construction, and about the marks of free lots.</remarks>
public sealed partial class CityDecorationBehaviour
    : CitySlotBehaviour<CityDecorationSlotData, CityDecorationInstanceData, PlayerCitySlotDecoration>, ISpeedable
{
    /// <summary>The offset from the lot to the point on which the camera is centred, in cells. It leaves space for the tooltip above the lot.</summary>
    static readonly Vector2 OfferOffset = new(-1.6f, -1.6f);

    /// <summary>The state of the paving: 0 for an empty lot, 1 for the decoration without a skin, 2 and more for its skins.</summary>
    public override int AreaStateIndex
    {
        get
        {
            // Only the skins of this group come with a paving of their own.
            int groupIndex = Array.FindIndex(slotData.skinGroups, group => group.hasAreaDependence);
            int skin = groupIndex < 0 ? -1 : Array.IndexOf(slotData.skinGroups[groupIndex].skins, profileSlot.GetSkinData(groupIndex));
            int unskinned = IsBuilt ? 1 : 0;
            return skin < 0 ? unskinned : skin + 2;
        }
    }

    public IEnumerable<CityDecorationBehaviour> AllDecorations => GameScenePlayerCity.Get(Scene)?.GetSlots<CityDecorationBehaviour>() ?? [];

    /// <summary>Whether a tooltip offers to build this or another decoration.</summary>
    public bool IsAnyOffered => AllDecorations.Any(decoration => decoration.IsOffered);

    bool IsOffered => activeTooltip is BuildDecorationTooltip { Shown: true };

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow)
            return null;
        if (!IsBuilt)
            return slotData.emptyView;
        return WornSkin?.view ?? slotData.mainView;
    }

    /// <summary>Handles a click. Unlike clicks on other lots, it doesn't collect the rewards of skins.</summary>
    protected override async Task OnTap()
    {
        if (!District.Unlocked)
            return;
        using var busy = Lock();
        PlayTapReaction();
        await OnTapSlot();
    }

    /// <summary>Does the next step for the decoration: builds it, skips the waiting time, finishes it, and then changes its skin.</summary>
    protected override async Task OnTapSlot()
    {
        // Nothing can be done with decorations that every town has from the start, unless they have skins.
        if (sceneSlot.initialLevel > 0 && !slotData.SlotSkins.Any())
            return;
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        // From now on, the decoration isn't new to the player any more.
        if (CanShowBubble)
            await new PlayerCity.DecorUnseenRequest { sceneId = sceneId, value = false };
        if (CanFinishBuild)
            await FinishBuild();
        else if (buildInProgress)
            ShowSpeedupTooltip();
        else if (!IsBuilt)
            ShowBuildDecorTooltip(GetRequirementWithDependencies());
        else
            await (AnySkinAvailable ? ShowSkins() : ShowName());
    }

    /// <summary>Opens the tooltip that offers to build the decoration, and moves the camera there.</summary>
    /// <param name="requirements">The unmet requirements, which the tooltip shows in place of the price. Null if there are none.</param>
    void ShowBuildDecorTooltip(Requirement? requirements)
    {
        WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: OfferOffset);
        var offer = new BuildDecorationTooltip();
        SetActiveTooltip(ui.AddUI(offer, TooltipHeight, offer.Card));
        offer.Show(this, requirements).Forget();
    }
}
