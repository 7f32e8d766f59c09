namespace Engine;

/// <summary>Implemented by components that can keep pointers from their object and its descendants.</summary>
public interface IPointerFilter
{
    bool Accepts(Vector2 screenPoint);
}
