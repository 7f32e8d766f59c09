namespace Corvane.Gui;

/// <summary>The easing curves. Each curve is a multiple of 4, which eases out; 1 more eases in, 2 more eases in and out.</summary>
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
