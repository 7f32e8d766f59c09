namespace Engine;

/// <summary>Something that can be gone while references to it remain: read those through <c>Alive()</c>.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}
