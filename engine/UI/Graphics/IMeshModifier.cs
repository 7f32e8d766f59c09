namespace Engine;

/// <summary>Sits beside a graphic and changes its mesh after it was built: gradients, bends.</summary>
public interface IMeshModifier
{
    void Modify(UIMesh mesh);
}
