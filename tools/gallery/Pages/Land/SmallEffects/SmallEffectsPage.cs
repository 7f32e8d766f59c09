/*
 * Collects six groups of exhibits under headings on one page. Create is the way in, since the
 * constructor is private.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that make the world livelier, each with an example.</summary>
public sealed class SmallEffectsPage : Page
{
    SmallEffectsPage()
    {
    }

    [Template("Gallery/Land/Small effects")]
    public static async Task<SmallEffectsPage> Create()
    {
        var page = new SmallEffectsPage();
        // Filling the array already starts all six tasks, so they can load together. The loop
        // below awaits them in this order, which keeps the headings in place whichever group is
        // done first.
        var sections = new (string Heading, Task<Exhibit[]> Exhibits)[]
        {
            ("Light and air", LightExhibits.Create()),
            ("Moved by their shaders", ShaderExhibits.Create()),
            ("Moments", MomentExhibits.Create()),
            ("Flat pictures in the world", PictureExhibits.Create()),
            ("Made out of points", ShapeExhibits.Create()),
            ("Placed on the land", PlacingExhibits.Create()),
        };
        foreach (var (heading, exhibits) in sections)
            page.Add(heading, Exhibit.Row(await exhibits));
        return page;
    }
}
