namespace Engine;

/// <summary>An object, component or asset that can be destroyed while there are still references to it. <c>Alive()</c> returns null for a destroyed one.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}
