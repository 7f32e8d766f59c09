using Corvane.Events;
using Corvane.Shell;

namespace Corvane.Games;

/// <summary>Registers the event with river races.</summary>
public sealed class PlaneRunnerFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new PromoKind<PlaneEventData>(data => new PlaneEventPromoBehaviour(data)),
        // If the result of a won race couldn't be sent, it must be sent before the results of the event are determined.
        new AutoScreen(550, WonRace.TrySendAgain),
        new RaceStatus(),
    ];
}
