namespace Engine;

/// <summary>Calls a method in each frame with a number that changes over time.</summary>
sealed class AnimateTween(Component owner, float from, float to, float seconds, Action<float> set, Ease pace) : Tween(owner)
{
    private protected override float RunSeconds => Math.Max(0, seconds);

    private protected override void Run(int run, float moment)
    {
        float share = pace.At(seconds > 0 ? moment / seconds : 1);
        set(share == 1 ? to : from + (to - from) * share);
    }
}
