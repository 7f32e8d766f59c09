namespace Corvane;

/// <summary>Prevents copies of a model from moving in step, and plays random variations between the loops of their main clip. Events in the clips call its methods.</summary>
/// <remarks>The animator must start at <see cref="Offset"/>, and play the main clip while <see cref="Variation"/> is -1.</remarks>
public sealed class AnimationVariator(Animator animator) : Component
{
    public static readonly Number Variation = new("Variation"), Offset = new("Offset");

    const int MainClip = -1, UsualLoops = 4;

    int _currentLoop;

    /// <summary>Called by the clips through <see cref="DispatchFlag"/>, for example when a foot touches the ground. The argument is the name in the clip.</summary>
    public Action<string>? OnFlag { get; set; }

    /// <summary>Must be called at the end of each loop of the main clip. Starts a random variation from time to time.</summary>
    /// <param name="loopCount">The maximum number of loops between two variations.</param>
    /// <param name="variations">The number of variations.</param>
    public void LoopMain(int loopCount, int variations)
    {
        if (++_currentLoop <= loopCount)
            return;
        _currentLoop = Random.Shared.Next(loopCount);
        animator.Set(Variation, Random.Shared.Next(variations));
    }

    /// <inheritdoc cref="LoopMain"/>
    public void EndMain(int variations) => LoopMain(UsualLoops, variations);

    /// <summary>Returns to the main clip.</summary>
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
