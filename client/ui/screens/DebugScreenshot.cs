namespace Corvane.Gui;

/// <summary>Pictures of the game for reports.</summary>
public static class DebugScreenshot
{
    /// <summary>The last finished frame. Belongs to the caller.</summary>
    /// <param name="reduceScale">How many pixels of the window become one, in each direction.</param>
    /// <param name="material">Changes the picture on the way.</param>
    /// <param name="withUI">False leaves only the world.</param>
    public static RenderTarget CaptureScreen(int reduceScale, Material? material, bool withUI)
    {
        using var full = App.Graphics.Capture(withUI: withUI);
        var reduced = new RenderTarget(full.Width / reduceScale, full.Height / reduceScale);
        App.Graphics.Copy(full, reduced, material);
        return reduced;
    }
}
