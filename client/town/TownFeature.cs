/*
 * Declares what the town adds to the game as one list of parts, and keeps no state itself. Views
 * and components are passed as lambdas, so listing the parts creates none of them yet.
 */
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Registers the town's HUD elements, skins and news for the level-up screen, and two buildings in which the player completes tasks.</summary>
public sealed class TownFeature : Feature
{
    /// <summary>
    /// Each read builds new part objects. The chest callback takes only the first skin among the
    /// rewards: with two, one screen opens, and with none, it returns null instead of a task.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Stores, 20, () => new MiscCount(MiscCount.Types.Population, 164)),
        new HudPart(HudArea.Purse, 70, () => new AvatarView()),
        new HudPart(HudArea.Places, 700, () => new Signpost()),
        new LaunchStep(() => StackLooks.Add(StackType.Prosperity, new HeartsLook())),
        new GlobalComponent(() => new GameSceneSkins()),
        new LevelNews(TownNews.Find),
        new ChestShow(rewards => rewards.FirstOrDefault(stack => stack.stackType == StackType.CitySlotSkin) is { exists: true } look
            ? ScreenController.Screen<AwardSkinScreen>().Show(look.citySlotSkin).WaitForClose() : null),
        new TownOrigin<AcademyEntityBehaviour>(CityBuildingType.Academy) { Serves = step => step is UpgradeRecipesStep },
        new TownOrigin<BarnEntityBehaviour>(CityBuildingType.FarmBarn) { Serves = step => step is UpgradeBarnStep or FillStorageStep },
    ];
}
