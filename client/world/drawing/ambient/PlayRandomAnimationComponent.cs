namespace Corvane.World;

/// <summary>Plays a model's default animation, and a random other one from time to time. Does nothing if <see cref="randomAnimations"/> is empty.</summary>
public sealed class PlayRandomAnimationComponent : Component
{
    public required FBXAnimationController animationController { get; init; }

    public string defaultAnimation { get; init; } = "default";

    public string[] randomAnimations { get; init; } = [];

    /// <summary>The minimum and maximum time between two random animations, in seconds.</summary>
    public Vector2 delay { get; init; } = new(15, 30);

    protected override void OnEnable()
    {
        if (randomAnimations.Length > 0)
            StartRoutine(Play());
    }

    IEnumerator<Wait> Play()
    {
        while (true)
        {
            animationController.Play(defaultAnimation);
            yield return Wait.Seconds(delay.X + MathUtils.Random(delay.Y - delay.X));
            // This task always completes, even if the model has no such state.
            var end = animationController.PlayAsync(randomAnimations.GetVornRandomElement());
            while (!end.IsCompleted)
                yield return Wait.NextFrame;
        }
    }
}
