namespace Corvane.Gui;

/// <summary>Describes several animations on one timeline. It doesn't play them itself.</summary>
public sealed record GUIAnimation(string name, IReadOnlyList<GUIAnimationPart> parts, Clip? clip = null) : IGuiAnimation
{
    public float duration => parts.Max(part => part.time + part.duration);

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => GUIAnimationPart.NothingCoroutine;
}
