namespace Corvane;

/// <summary>The scene in which sounds are currently heard.</summary>
public interface ISoundWorld : IDestroyable
{
    /// <summary>Silences the music for some time, in seconds.</summary>
    void MuteMusic(float duration);
}
