namespace Engine;

/// <summary>The arrays of a <see cref="Mesh"/>, for their upload to the GPU.</summary>
readonly record struct MeshContent(Vector3[] Positions, Vector3[]? Normals, uint[]? Colors, (float[]? Values, int Size)[] UV, List<int[]> Submeshes);
