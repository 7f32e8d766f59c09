namespace Engine;

/// <summary>Implemented by a component that must run every frame. The engine keeps a dense list of the running ones; nobody else pays.</summary>
public interface IUpdate
{
    void Update();
}
