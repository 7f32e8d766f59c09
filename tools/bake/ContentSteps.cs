using Corvane.Bake.Fonts;
using Corvane.Bake.Icons;
using Corvane.Bake.Land;
using Corvane.Bake.Licences;
using Corvane.Bake.Models;
using Corvane.Bake.Records;
using Corvane.Bake.Screens;
using Corvane.Bake.Sounds;
using Corvane.Bake.Streets;

namespace Corvane.Bake;

/// <summary>All that the build makes. To add a kind of content, write its step and name it here.</summary>
static class ContentSteps
{
    /// <summary>The steps of a round are made side by side. They may use what the rounds before have made.</summary>
    public static IReadOnlyList<IReadOnlyList<IBakeStep>> Rounds =>
    [
        [new IconStep(), new FontStep(), new ModelStep(), new FigureStep(), new TalePictureStep(), new WildPlantStep(), new SoundStep(), new LicenceStep()],
        [new PictureStep(), new SoundListStep(), new DataStep()],
        [new RecordStep(), new LoadingArtStep()],
        [new LandStep(), new LandscapeStep(), new ExpeditionLandStep(), new StreetStep(), new TileStep()],
    ];
}
