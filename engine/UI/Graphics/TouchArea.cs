namespace Engine;

/// <summary>An invisible area that receives pointer events. Override <see cref="Graphic.Accepts"/> if it isn't a rectangle.</summary>
public class TouchArea : Graphic
{
    protected override void BuildMesh(UIMesh mesh) { }
}
