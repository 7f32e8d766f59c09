namespace Engine;

public interface IDestroyable
{
    bool IsDestroyed { get; }
}
