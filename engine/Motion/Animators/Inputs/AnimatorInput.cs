namespace Engine;

/// <summary>A value that the transitions of an <see cref="AnimatorGraph"/> depend on. Keep inputs in <c>static readonly</c> fields next to the graph.</summary>
public abstract class AnimatorInput(string name)
{
    public string Name => name;
}
