namespace Corvane.Gui;

/// <summary>A part of a screen that has its own animation when the screen opens and closes.</summary>
public interface IAnimationProvider
{
    /// <summary>Fades the part in or out.</summary>
    /// <param name="fadeIn">True fades it in, false fades it out.</param>
    /// <param name="force">Whether the animation starts completely hidden or visible, regardless of the current opacity.</param>
    /// <returns>How long the caller should wait for the animation, in seconds.</returns>
    float Fade(bool fadeIn, bool force);
}
