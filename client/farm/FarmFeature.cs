/*
 * Lists what the farm adds to the client. The buttons, the scene and the reward screen are given
 * as functions, so listing them creates none of them. FarmHud fetches the buttons and tools by
 * their type, and enters the Editing and RoadBuilding states while the player uses the matching
 * tool.
 */
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Registers the farm's scene, its screens, its buttons on the main screen, and the news about the shop for the level-up screen.</summary>
public sealed class FarmFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Stores, 40, () => new StorageCount()),
        new HudPart(HudArea.Tools, 900, () => new RoadBuildingButton()),
        new HudPart(HudArea.Tools, 1000, () => new ShopButton()),
        new HudPart(HudArea.Top, 1100, () => new EditEntityTool()) { State = MainScreen.StateType.Editing },
        new HudPart(HudArea.Top, 1200, () => new EditRoadEntityTool()) { State = MainScreen.StateType.RoadBuilding },
        new HudPart(HudArea.Top, 1300, () => new MessageTooltip()),
        new SceneFactory(name => name == WorldController.DEFAULT_SCENE_NAME ? new HomeScene() : null, TerrainWorldComponent.Preload),
        new PreloadedScreen(typeof(FarmScreen)),
        new PreloadedScreen(typeof(FactoryScreen)),
        new PreloadedScreen(typeof(AnimalsScreen)),
        new AutoScreen(200, () => PlayerMap.InstanceReadonly is { HasMigrationReward: true } ? MigrationAwardsScreen.ShowAwardScreen() : null)
        {
            // The condition above also fails while there is no player map. The function then
            // returns null instead of a task, just as for a player without a reward.
            OverScreens = true,
            DuringTutorials = true,
            IsDemanding = true
        },
        new LevelNews(ShopNews.Find),
        new ProductionOrigin(ItemSource.Field),
        new ProductionOrigin(ItemSource.Tree),
        new ProductionOrigin(ItemSource.Animals),
        new ProductionOrigin(ItemSource.Factory),
        new MillOrigin(),
    ];
}
