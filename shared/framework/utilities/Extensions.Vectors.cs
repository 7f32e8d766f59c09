using System.Numerics;

namespace Corvane;

// Lets code assign the components of a vector to variables: var (x, y) = position;
public static partial class Extensions
{
    public static void Deconstruct(this Vector2 vector, out float x, out float y) => (x, y) = (vector.X, vector.Y);

    public static void Deconstruct(this Vector3 vector, out float x, out float y, out float z) =>
        (x, y, z) = (vector.X, vector.Y, vector.Z);

    public static void Deconstruct(this Vector2Int vector, out int x, out int y) => (x, y) = (vector.x, vector.y);

    public static void Deconstruct(this Vector3Int vector, out int x, out int y, out int z) =>
        (x, y, z) = (vector.x, vector.y, vector.z);
}
