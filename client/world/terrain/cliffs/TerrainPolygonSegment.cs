namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A corner of a cliff, and the curve from there to the next corner.</summary>
    public sealed class TerrainPolygonSegment
    {
        public Vector3 point { get; init; }

        /// <summary>The control point that bends the curve from this corner to the next one.</summary>
        public Vector3 tangentLeft { get; init; }

        /// <summary>The control point that bends the curve from the previous corner to this one.</summary>
        public Vector3 tangentRight { get; init; }

        /// <summary>The horizontal distance from the cliff's upper edge to its foot at this corner, in world units.</summary>
        public float size { get; init; } = .5f;

        /// <summary>A factor for the height of the whole cliff at this corner.</summary>
        public float height { get; init; } = 1;

        /// <summary>Whether the curve that starts at this corner has no wall.</summary>
        public bool hide { get; init; }

        /// <summary>How far the wall bulges at this corner, as a fraction of <see cref="size"/>. It is multiplied by <see cref="bumpCoef"/>.</summary>
        public float bump { get; init; }

        /// <summary>The horizontal offset from the cliff's upper edge to its foot, along the bisector of this corner.</summary>
        public Vector3 internalOffset
        {
            get
            {
                float leaving = Angle(tangentLeft - point), arriving = Angle(tangentRight - point), between = arriving - leaving;
                if (between < 0)
                    between += MathF.Tau;
                var (sin, cos) = MathF.SinCos(leaving + between / 2);
                return new Vector3(sin, 0, cos) * size;
            }
        }

        static float Angle(Vector3 direction) => MathF.Atan2(direction.X, direction.Z);
    }
}
