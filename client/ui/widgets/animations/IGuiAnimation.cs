namespace Corvane.Gui;

/// <summary>A movement that takes part in a <see cref="GUIAnimation"/>.</summary>
public interface IGuiAnimation
{
    /// <summary>Seconds.</summary>
    float duration { get; }

    IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner);
}
