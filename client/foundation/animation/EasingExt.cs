namespace Corvane;

public static class EasingExt
{
    /// <summary>Converts an easing from the game data to one for tweens.</summary>
    public static Ease GetTweenEase(this Easing easing) => (Ease)easing;
}
