using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The last present of the looks of a building was taken.</summary>
public sealed class CitySlotSkinRewardsCollectedTooltip() : BaseReadyEntityTooltip(new Bubble(Lettering.Plain("", 30).Localized(LastSkinRewardText)) { TailLength = 26 })
{
    static readonly Lkey LastSkinRewardText = "That was the last present.";

    protected override void FillEntityData(EntityBehaviour entity) { }
}
