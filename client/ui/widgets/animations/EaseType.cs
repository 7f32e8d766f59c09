namespace Corvane.Gui;

/// <summary>The easing curves. The name alone eases out, "In" eases in, and "InOut" does both. The values of each curve start at a multiple of 4.</summary>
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
