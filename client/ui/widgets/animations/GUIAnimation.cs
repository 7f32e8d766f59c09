namespace Corvane.Gui;

/// <summary>Several movements on one line of time. It says how long they take; who owns them plays them.</summary>
public sealed record GUIAnimation(string name, IReadOnlyList<GUIAnimationPart> parts, Clip? clip = null) : IGuiAnimation
{
    public float duration => parts.Max(part => part.time + part.duration);

    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner) => GUIAnimationPart.NothingCoroutine;
}
