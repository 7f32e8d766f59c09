namespace Engine;

/// <summary>Sits on an object and decides whether pointers may meet it and what lies below it in the tree.</summary>
public interface IPointerFilter
{
    bool Accepts(Vector2 screenPoint);
}
