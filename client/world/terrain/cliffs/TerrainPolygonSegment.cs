namespace Corvane.World;

public partial class TerrainCliffGenerator
{
    /// <summary>A corner of a cliff, and the curve that leaves it.</summary>
    public sealed class TerrainPolygonSegment
    {
        public Vector3 point;

        /// <summary>Where the curve leaves to.</summary>
        public Vector3 tangentLeft;

        /// <summary>Where the curve before comes from.</summary>
        public Vector3 tangentRight;

        /// <summary>How far the foot of the cliff lies before its edge.</summary>
        public float size = .5f;

        /// <summary>Beside the height of the whole cliff.</summary>
        public float height = 1;

        /// <summary>No stone on the curve that begins here.</summary>
        public bool hide;

        /// <summary>How far the stone swells.</summary>
        public float bump;

        /// <summary>From the edge to the foot: square to the line, halfway between its two sides.</summary>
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

        static float Angle(Vector3 way) => MathF.Atan2(way.X, way.Z);
    }
}
