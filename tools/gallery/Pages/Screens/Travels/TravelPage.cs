namespace Corvane.Gallery;

/// <summary>A screen over land of its own, which is drawn when its places are already known.</summary>
public abstract class TravelPage : ScreenPage
{
    /// <param name="height">Of the land on the screen, in cells.</param>
    /// <param name="middle">The cell in the middle of the screen.</param>
    protected TravelPage(float height, Vector2 middle = default) => World.AddChild(LandPage.CreateCamera(middle.X, middle.Y, height));
}
