namespace Corvane.World;

/// <summary>The grass on top of a cliff.</summary>
public sealed class MeadowArea : SimpleArea, IUpdatableMesh
{
    /// <summary>Returns exactly the points that the stone around the meadow has. Otherwise there would be gaps.</summary>
    protected override IEnumerable<Vector3> SampleOutline() =>
        MeshBuilder.GetCurves(points, isLoop: true).SelectMany(curve => curve!.IterateT(step, 0, 1).SkipLast(1).Select(t => curve[t]));
}
