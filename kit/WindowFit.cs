namespace Corvane.Kit;

/// <summary>Shrinks its object while the window is too narrow for it: <c>new Panel { With = [new WindowFit(1500)], Children = [popup] }</c>.</summary>
/// <remarks>It needs an object whose scale nothing else changes. Popups animate their own scale, so they need another object around them.</remarks>
/// <param name="width">The width that must fit into the window, in UI units.</param>
public sealed class WindowFit(float width) : Component
{
    /// <summary>The part of the window's width that always stays free, in UI units.</summary>
    public const float Margins = 24;

    /// <summary>Returns the scale at which content of this width fits into the window. It is at most 1.</summary>
    public static float GetScale(float width) => MathF.Min(1, (KitCanvas.Width - Margins) / width);

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Fit));
        Fit();
    }

    void Fit() => Object.Scale = new(GetScale(width));
}
