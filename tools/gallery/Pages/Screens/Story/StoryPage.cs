namespace Corvane.Gallery;

/// <summary>A screen of the story, over a town in which everything stands where the scene needs it.</summary>
/// <param name="x">The cell in the middle of the view.</param>
/// <param name="y">As <paramref name="x"/>.</param>
/// <param name="height">Of the view, in cells.</param>
/// <param name="things">What stands in the town besides its houses, how far it is turned and what it does.</param>
public abstract class StoryPage(float x, float y, float height, params (string Model, float X, float Y, float Turn, string Movement)[] things) : ScreenPage
{
    /// <summary>Builds the screen, when the world and the people are there.</summary>
    protected abstract void Fill();

    /// <param name="page">The scene.</param>
    /// <param name="people">Who is seen from close by.</param>
    protected static async Task<T> Open<T>(T page, params string[] people) where T : StoryPage
    {
        await Task.WhenAll(people.Select(LoadFigure));
        await page.AddTown();
        page.Fill();
        return page;
    }

    protected static Figure Person(string name, float height, bool isMirrored = false) => new(App.Assets.Get<Sprite>(name + "Figure"), height) { IsMirrored = isMirrored };

    async Task AddTown()
    {
        await Over(LandPage.LookAtHouses(x, y, height), this);
        await Task.WhenAll(things.Select(thing => Stand(thing.Model, new Vector2(thing.X, thing.Y), 1, thing.Turn, 0, thing.Movement == "" ? "idle" : thing.Movement)));
    }
}
