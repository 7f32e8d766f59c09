namespace Engine;

public sealed class PlayingClip
{
    public Clip Clip => throw null!;
    public float Weight { get; set; }
    public float Speed { get; set; }

    /// <summary>In seconds.</summary>
    public float Time { get; set; }

    public bool Paused { get; set; }

    /// <summary>Called at each end of the clip, also while nothing is seen of it.</summary>
    public Action? Ended { get; set; }
}
