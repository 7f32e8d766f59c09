namespace Corvane.World;

/// <summary>The grass on a cliff.</summary>
public sealed class MeadowArea : SimpleArea, IUpdatableMesh
{
    public void Refresh() => UpdateMesh();

    /// <summary>The same points as those of the stone around it, or there would be gaps.</summary>
    protected override IEnumerable<Vector3> SampleOutline() =>
        MeshBuilder.GetCurves(points, isLoop: true).SelectMany(curve => curve!.IterateT(step, 0, 1).SkipLast(1).Select(t => curve[t]));
}
