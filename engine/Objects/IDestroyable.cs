namespace Engine;

/// <summary>An object or component that can be destroyed while there are still references to it. Read such references with <c>Alive()</c>.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}
