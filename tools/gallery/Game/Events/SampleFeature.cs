namespace Corvane.Gallery;

/// <summary>A game with an event that is always on.</summary>
public sealed class SampleFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<SampleRaceData>(data => new SampleRaceBehaviour(data))];
}
