namespace Corvane.Gui;

/// <summary>A curve, four apart, and its direction: 0 out, 1 in, 2 in and out.</summary>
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
