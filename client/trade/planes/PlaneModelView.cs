namespace Corvane.Gui.Trade;

/// <summary>Shows a seaplane on a screen, from any side.</summary>
sealed class PlaneModelView : UIPrefabView
{
    /// <summary>Removes the previous plane, and shows another one as soon as it is loaded.</summary>
    /// <param name="planeId">The index of the plane. The planes take turns with the models.</param>
    /// <param name="angle">The direction in degrees. At 0 the plane faces left, at 90 it faces the viewer.</param>
    public void Show(int planeId, float angle) => Set(async () =>
    {
        const int modelCount = 3;
        var plane = await App.Assets.BuildAsync($"hydroplane{planeId % modelCount + 1}");
        // The models face left when they are turned by 58 degrees. The parent is needed because the view resets the angles of the object that it shows.
        plane.Angles = new(0, 58 - angle, 0);
        return new("plane") { Children = [plane] };
    });
}
