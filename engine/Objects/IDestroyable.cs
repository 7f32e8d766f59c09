namespace Engine;

/// <summary>An object, component or asset that can be destroyed while references to it remain. <c>Alive()</c> returns null for a destroyed one.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}
