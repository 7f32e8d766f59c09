namespace Corvane.Gui;

/// <summary>An animation that can be a part of a <see cref="GUIAnimation"/>.</summary>
public interface IGuiAnimation
{
    float duration { get; }

    IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner);
}
