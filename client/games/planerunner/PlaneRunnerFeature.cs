using Corvane.Events;
using Corvane.Shell;

namespace Corvane.Games;

/// <summary>Registers the event with river races.</summary>
public sealed class PlaneRunnerFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new PromoKind<PlaneEventData>(data => new PlaneEventPromoBehaviour(data)),
        // A stored race must be counted before the event's results are determined.
        new AutoScreen(550, WonRace.TryCountLater),
        new RaceStatus(),
    ];
}
