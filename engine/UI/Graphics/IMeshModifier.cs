namespace Engine;

/// <summary>Implemented by components that change the mesh of the graphic on the same object, for example to add a gradient.</summary>
public interface IMeshModifier
{
    void Modify(UIMesh mesh);
}
