namespace Engine;

/// <summary>Takes pointers and draws nothing. Override <see cref="Graphic.Accepts"/> for shapes.</summary>
public class TouchArea : Graphic
{
    protected override void BuildMesh(UIMesh mesh) { }
}
