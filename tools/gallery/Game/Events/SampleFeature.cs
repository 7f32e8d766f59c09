namespace Corvane.Gallery;

/// <summary>Two games with events that are always on.</summary>
public sealed class SampleFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new PromoKind<SampleRaceData>(data => new SampleRaceBehaviour(data)),
        new PromoKind<SampleDigData>(data => new SampleDigBehaviour(data)),
    ];
}
