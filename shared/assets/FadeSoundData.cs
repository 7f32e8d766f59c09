namespace Corvane;

/// <summary>Begins in silence.</summary>
public class FadeSoundData : SoundData
{
    /// <summary>Seconds.</summary>
    public float fadeTime;
}
