namespace Engine;

/// <summary>What an animator's transitions listen to. Keep them in <c>static readonly</c> fields, next to the graph.</summary>
public abstract class AnimatorInput(string name)
{
    public string Name => name;
}
