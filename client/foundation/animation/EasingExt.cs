namespace Corvane;

public static class EasingExt
{
    /// <summary>For the engine's movements.</summary>
    public static Ease GetTweenEase(this Easing easing) => (Ease)easing;
}
