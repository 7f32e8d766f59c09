using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers links into the game, such as one that opens the bank.</summary>
public sealed class LinksFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new LaunchStep(DeeplinkSystem.Initialize)];
}
