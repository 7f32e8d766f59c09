using Corvane.Gui.Games;
using Corvane.Gui.Town;

namespace Corvane.Games;

/// <summary>The yard where the goods are sorted.</summary>
public sealed class BlastFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new SignpostBoard(400, () => new BlastButton())];
}
