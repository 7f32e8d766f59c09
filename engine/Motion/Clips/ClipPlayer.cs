namespace Engine;

/// <summary>Plays clips on the model below, several at once by weight, without states.</summary>
public sealed class ClipPlayer : Component
{
    public LiveList<PlayingClip> Playing => throw null!;
    public PlayingClip Add(Clip clip, float weight = 1, bool loops = true) => throw null!;
    public void Clear() => throw null!;

    /// <summary>Called before each pose, to set weights.</summary>
    public Action? BeforePose { get; set; }

    /// <inheritdoc cref="Animator.InRealTime"/>
    public bool InRealTime { get; set; }
}
