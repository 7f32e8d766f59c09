namespace Corvane.Gui;

/// <summary>Creates the buildings and trees in the foreground of the loading screen.</summary>
/// <remarks><c>LoadingArtStep</c> of the content build must list the same pictures.</remarks>
static class LoadingScenery
{
    public static Panel Street() => Create(
        ("appleTree", -850, 270), ("farmBarn", -570, 430), ("cherryTree", -305, 250), ("bakery", -30, 400),
        ("farmHouse2", 310, 420), ("feedMill", 610, 380), ("lemonTree", 850, 260));

    public static Panel Trail() => Create(
        ("kiteTree", -840, 330), ("oldWell", -570, 220), ("hydroplane1", -170, 430),
        ("picnicTable", 190, 220), ("lemonTreeGrowing1", 440, 240), ("kiteTree", 800, 380));

    /// <param name="things">The pictures with their distances from the centre of the screen and their sizes, in UI units.</param>
    static Panel Create(params ReadOnlySpan<(string Picture, float X, float Size)> things)
    {
        var scenery = new Panel().In(Anchor.Fill);
        foreach (var (name, x, size) in things)
        {
            var picture = scenery.Object.AddChild(Icons.Image("loading-" + name, size));
            picture.Rect.Anchor = Anchor.Bottom;
            picture.Rect.Position = new(x, 290);
        }
        return scenery;
    }
}
