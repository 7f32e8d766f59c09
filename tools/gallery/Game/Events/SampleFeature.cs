namespace Corvane.Gallery;

/// <summary>Adds the sample race to the game.</summary>
public sealed class SampleFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<SampleRaceData>(data => new SampleRaceBehaviour(data))];
}
