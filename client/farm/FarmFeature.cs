using Corvane.Gui.Farm;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The farm by the river, where each player begins.</summary>
public sealed class FarmFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new Place(name => name == WorldController.DEFAULT_SCENE_NAME ? new HomeScene() : null, TerrainWorldComponent.Preload),
        new AutoScreen(200, () => PlayerMap.InstanceReadonly is { HasMigrationReward: true } ? MigrationAwardsScreen.ShowAwardScreen() : null) { OverScreens = true, DuringTutorials = true, IsEnough = true },
    ];
}
