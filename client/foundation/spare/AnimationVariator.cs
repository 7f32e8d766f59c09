namespace Corvane;

/// <summary>Keeps copies of one model from moving in step, and lets them do something else between the loops of their main clip. The clips' events call it.</summary>
/// <remarks>Its animator begins at <see cref="Offset"/>, and plays the main clip while <see cref="Variation"/> is -1.</remarks>
public sealed class AnimationVariator(Animator animator) : Component
{
    public static readonly Number Variation = new("Variation"), Offset = new("Offset");

    const int MainClip = -1, UsualLoops = 4;

    int _currentLoop;

    /// <summary>A clip tells of something by its name.</summary>
    public Action<string>? OnFlag { get; set; }

    /// <summary>For the end of each loop of the main clip.</summary>
    /// <param name="loopCount">So many loops at most lie between two variations.</param>
    /// <param name="variations">How many there are to choose from.</param>
    public void LoopMain(int loopCount, int variations)
    {
        if (++_currentLoop <= loopCount)
            return;
        _currentLoop = Random.Shared.Next(loopCount);
        animator.Set(Variation, Random.Shared.Next(variations));
    }

    /// <inheritdoc cref="LoopMain"/>
    public void EndMain(int variations) => LoopMain(UsualLoops, variations);

    /// <summary>Back to the main clip.</summary>
    public void EndVariation() => animator.Set(Variation, MainClip);

    public void DispatchFlag(string flag) => OnFlag?.Invoke(flag);

    protected override void OnEnable()
    {
        float offset = Random.Shared.NextSingle();
        animator.Set(Offset, offset);
        animator.Progress = offset;
        EndVariation();
    }
}
