namespace Corvane.Gui;

/// <summary>An animation that can be a part of a <see cref="GUIAnimation"/>.</summary>
public interface IGuiAnimation
{
    /// <summary>The duration in seconds.</summary>
    float duration { get; }

    /// <summary>Returns a coroutine that plays the animation and ends with it.</summary>
    /// <param name="owner">The timeline to which the animation belongs. Null if it is played alone.</param>
    IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner);
}
