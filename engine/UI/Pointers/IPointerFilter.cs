namespace Engine;

/// <summary>Implemented by components that can make pointers pass through their object and its descendants.</summary>
public interface IPointerFilter
{
    bool Accepts(Vector2 screenPoint);
}
