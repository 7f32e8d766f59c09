namespace Corvane;

/// <summary>Prevents copies of a model from moving in step, and plays random variations between the loops of their main clip.</summary>
/// <remarks>The handler of <see cref="Animator.Event"/> must call the methods of this component when a clip ends or contains a flag.</remarks>
public sealed class AnimationVariator(Animator animator) : Component
{
    /// <summary>The animator's parameters: the variation to play, or -1 for the main clip, and the random point from 0 to 1 at which that clip began.</summary>
    public static readonly Number Variation = new("Variation"), Offset = new("Offset");

    const int MainClip = -1, UsualLoops = 4;

    /// <summary>Counts the loops of the main clip. After each variation, it restarts at a random number, so that the intervals vary.</summary>
    int _currentLoop;

    /// <summary>Called by <see cref="DispatchFlag"/>, for example because a foot touches the ground. The argument is the flag's name.</summary>
    public Action<string>? OnFlag { get; set; }

    /// <summary>Must be called at the end of each loop of the main clip. Starts a random variation from time to time.</summary>
    /// <param name="loopCount">The maximum number of loops in a row that end without a variation.</param>
    /// <param name="variations">The number of variations to choose from.</param>
    public void LoopMain(int loopCount, int variations)
    {
        _currentLoop++;
        if (_currentLoop <= loopCount)
            return;
        _currentLoop = Random.Shared.Next(loopCount);
        animator.Set(Variation, Random.Shared.Next(variations));
    }

    /// <inheritdoc cref="LoopMain"/>
    public void EndMain(int variations) => LoopMain(UsualLoops, variations);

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
