namespace Corvane.Gui;

/// <summary>The easing curves. <see cref="Quad"/> ends slowly, <see cref="QuadIn"/> starts slowly, <see cref="QuadInOut"/> does both.</summary>
/// <remarks>Other names follow the same pattern. The values of each curve start at a multiple of 4.</remarks>
public enum EaseType
{
    Linear = 0,
    Quad = 4,
    QuadIn = 5,
    QuadInOut = 6,
    Expo = 8,
    ExpoIn = 9,
    ExpoInOut = 10,
}
