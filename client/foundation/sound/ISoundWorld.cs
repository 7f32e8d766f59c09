namespace Corvane;

/// <summary>The scene in which the sounds are heard.</summary>
public interface ISoundWorld : IDestroyable
{
    /// <summary>Makes the music step back for a while.</summary>
    /// <param name="duration">Seconds.</param>
    void MuteMusic(float duration);
}
