using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers the step that opens the link with which the game was started.</summary>
public sealed class LinksFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new LaunchStep(DeeplinkSystem.Initialize)];
}
