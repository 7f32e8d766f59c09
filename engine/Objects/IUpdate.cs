namespace Engine;

/// <summary>Implemented by components that must run in every frame.</summary>
public interface IUpdate
{
    void Update();
}
