namespace Corvane.World;

/// <summary>Lets a model idle, and do something else now and then.</summary>
public sealed class PlayRandomAnimationComponent : Component
{
    public required FBXAnimationController animationController { get; init; }

    public string defaultAnimation { get; init; } = "default";

    /// <summary>States that it may go into.</summary>
    public string[] randomAnimations { get; init; } = [];

    /// <summary>Least and most seconds of idling.</summary>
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
            // Ends in any case, also when the model has no such state.
            var end = animationController.PlayAsync(randomAnimations.GetVornRandomElement());
            while (!end.IsCompleted)
                yield return Wait.NextFrame;
        }
    }
}
