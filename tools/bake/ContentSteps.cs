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

/// <summary>All steps of the content build. To add a new kind of content, write a step and list it here.</summary>
static class ContentSteps
{
    /// <summary>The steps in the order in which they run. Those of one round run in parallel, and can use the files of earlier rounds.</summary>
    public static IReadOnlyList<IReadOnlyList<IBakeStep>> Rounds =>
    [
        [new IconStep(), new FontStep(), new ModelStep(), new FigureStep(), new TalePictureStep(), new WildPlantStep(), new SoundStep(), new LicenceStep()],
        [new PictureStep(), new SoundListStep(), new DataStep()],
        [new RecordStep(), new LoadingArtStep()],
        [new LandStep(), new LandscapeStep(), new ExpeditionLandStep(), new StreetStep(), new TileStep()],
    ];
}
