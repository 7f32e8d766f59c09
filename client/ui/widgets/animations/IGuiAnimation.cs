namespace Corvane.Gui;

/// <summary>An animation that can be a part of a <see cref="GUIAnimation"/>.</summary>
public interface IGuiAnimation
{
    /// <summary>The duration in seconds.</summary>
    float duration { get; }

    IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner);
}
