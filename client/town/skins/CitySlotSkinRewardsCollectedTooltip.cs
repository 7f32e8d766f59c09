using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>A message that the player has collected the last reward of a building's skins.</summary>
public sealed class CitySlotSkinRewardsCollectedTooltip()
    : BaseReadyEntityTooltip(new Bubble(Lettering.Plain("", 30).Localized(LastSkinRewardText)) { TailLength = 26 })
{
    static readonly Lkey LastSkinRewardText = "That was the last present.";

    protected override void FillEntityData(EntityBehaviour entity) { }
}
