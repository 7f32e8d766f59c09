namespace Engine;

/// <summary>Calls a method at a certain time in a <see cref="Sequence"/>.</summary>
sealed class CallTween(Component owner, Action action) : Tween(owner)
{
    private protected override float RunSeconds => 0;

    private protected override void Run(int run, float moment) => action();
}
