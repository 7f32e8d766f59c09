namespace Corvane.World;

/// <summary>Changes the animation of the model below this object each time the model comes into view.</summary>
public sealed class ScreenOffAnimationsSwitcher(ScreenOffAnimator.ScreenOffAnimatorSettings screenOffAnimatorSettings) : ScreenOffBaseSwitcher
{
    protected override bool IsEmpty => screenOffAnimatorSettings.offScreenAnimationsSettings.Length == 0;

    protected override ScreenOffBase CreateController() =>
        new ScreenOffAnimator(
            screenOffAnimatorSettings,
            Object.GetBelow<FBXAnimationController>() ?? throw new InvalidOperationException($"There is no animated model below {Object.Name}."));
}
