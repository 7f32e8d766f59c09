using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Town;

/// <summary>Registers the dog with its HUD button and its automatic screens.</summary>
public sealed class FarmDogFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Places, 800, () => new FarmDogButton()),
        new HomeComponent(() => new GameSceneFarmDog()),
        new AutoScreen(900, () => GameSceneFarmDog.Get() is { CanShowAutoScreens: true } farm ? farm.TryShowDoghouseBuildStart() : null),
    ];
}
