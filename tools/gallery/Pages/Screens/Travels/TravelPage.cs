namespace Corvane.Gallery;

/// <summary>A screen over land of its own, which is drawn when its places are already known.</summary>
public abstract class TravelPage : ScreenPage
{
    /// <param name="height">Of the land on the screen, in cells.</param>
    /// <param name="middle">The cell in the middle of the screen.</param>
    protected TravelPage(float height, Vector2 middle = default) => World.AddChild(LandPage.CreateCamera(middle.X, middle.Y, height));

    /// <summary>A boat with a lamp at its bow.</summary>
    protected async Task AddLampBoat(Vector2 cell, float size, float turn, float light)
    {
        await Stand("lampBoat", cell, size, turn, .05f, "");
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        AddLamp(Seen(cell + new Vector2(-sin, cos) * (.54f * size), .8f * size), light);
    }
}
