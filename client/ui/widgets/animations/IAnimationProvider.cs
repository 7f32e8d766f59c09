namespace Corvane.Gui;

/// <summary>Part of a screen that comes and goes by itself when the screen opens and closes.</summary>
public interface IAnimationProvider
{
    /// <param name="fadeIn">Whether it comes.</param>
    /// <param name="force">Starts from the opposite end, wherever it is.</param>
    /// <returns>Seconds that it will take.</returns>
    float Fade(bool fadeIn, bool force);
}
