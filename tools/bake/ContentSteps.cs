namespace Corvane.Bake;

/// <summary>All that the build makes. To add a kind of content, write its step and name it here.</summary>
static class ContentSteps
{
    /// <summary>Made side by side, in no order.</summary>
    public static IReadOnlyList<IBakeStep> Art => [new Icons.IconStep(), new Fonts.FontStep(), new Models.ModelStep(), new Sounds.SoundStep(), new Licences.LicenceStep()];

    /// <summary>Made afterwards, one after the other: these may ask which art there is.</summary>
    public static IReadOnlyList<IBakeStep> Data => [new Records.RecordStep(), new Land.LandStep()];
}
