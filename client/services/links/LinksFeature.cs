using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Links that open a certain place in the game.</summary>
public sealed class LinksFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new LaunchStep(DeeplinkSystem.Initialize)];
}
