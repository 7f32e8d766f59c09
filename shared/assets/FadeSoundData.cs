namespace Corvane;

/// <summary>A sound that fades in.</summary>
public class FadeSoundData : SoundData
{
    /// <summary>The duration of the fade, in seconds.</summary>
    public float fadeTime;
}
