namespace Corvane;

/// <summary>The scene in which sounds are currently heard.</summary>
public interface ISoundWorld : IDestroyable
{
    /// <summary>Silences the music for some time.</summary>
    /// <param name="duration">The time in seconds.</param>
    void MuteMusic(float duration);
}
