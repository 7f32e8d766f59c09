using Corvane.Events;
using Corvane.Shell;

namespace Corvane.Games;

/// <summary>Races of Ocean's plane over the river.</summary>
public sealed class PlaneRunnerFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new PromoKind<PlaneEventData>(data => new PlaneEventPromoBehaviour(data)),
        // Before the event is summed up.
        new AutoScreen(550, HomeRace.TryCountLater),
        new RaceStatus(),
    ];
}
