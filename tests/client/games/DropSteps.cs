using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Shows how the player receives something on the main screen.</summary>
static class DropSteps
{
    /// <summary>Lets a stack fly from the middle of the main screen to the counter or icon to which it belongs.</summary>
    /// <returns>Where the stack arrives, in pixels.</returns>
    public static Vector2 WatchDrop(this TestApp app, ItemStack stack)
    {
        var screen = MainScreen.Instance!;
        DropSystem.Drop([stack], app.Center(screen.Rect), screen, skipWaiting: true);
        var position = Vector2.Zero;
        app.Until(() =>
        {
            if (screen.Object.GetBelow<DropItemView>() is { } icon)
                position = app.Center(icon.Rect);
            return !DropSystem.Active;
        });
        return position;
    }
}
