/*
 * Smooths the node's points into one closed outline, from which both the flat surface and the kerb
 * are made; the inherited Build runs this only while Dirty is set.
 */
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Draws a paved area with a smooth outline and, depending on its surface, a raised edge.</summary>
public sealed class AreaCityPolygon(AreaNode node) : CityPolygon
{
    protected override void Generate(MeshBuilder meshBuilder, CityBuilder.VisibleModes mode)
    {
        if (node.Desc<AreaSurfaceDescription>() is not { } desc)
            return;
        // A higher Quality means a smaller step: 5 gives 2, 50 gives 0.2. At 0 or below, the
        // surface's own step applies.
        Vector3[] outline = [.. MeshBuilder.GetCurvePoints(node.points, Quality > 0 ? 10 / Quality : desc.step, isLoop: true)];
        if (outline.Length < 3)
            return;
        if (!node.HasFlag(Node.NodeFlags.HideNode))
        {
            var (vertexes, indices) = MeshBuilder.GetMeshData(outline, point => point with { Y = desc.y_offset });
            // Reversing the indices flips the winding of the triangles, and so the side they face.
            indices.Reverse();
            meshBuilder.AddPoints(vertexes, indices, [.. RoadGenerator.GenerateUV(vertexes, desc)], Color.White);
        }
        // HideNode doesn't matter here, so a hidden surface can still have its kerb.
        if (!mode.HasFlag(CityBuilder.VisibleModes.Curbside)
            || desc.connection is not CurbsideDescription curbside
            || node.HasFlag(Node.NodeFlags.HideCurbside))
            return;
        // Build looks up the kerb's material by this key.
        using (meshBuilder.SubmeshScope((int)CityPolygonMeshMaterial.Curbsides))
            RoadGenerator.GenerateCurbsideExt(meshBuilder, outline, curbside, Color.White, loop: true, invertUV: false);
    }
}
