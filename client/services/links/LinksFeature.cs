using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers links that open something in the game.</summary>
public sealed class LinksFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new LaunchStep(DeeplinkSystem.Initialize)];
}
