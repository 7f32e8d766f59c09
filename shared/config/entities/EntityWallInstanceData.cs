using System.Numerics;

namespace Corvane;

/// <summary>A wall around one building site.</summary>
public class EntityWallInstanceData
{
    public bool loop = true;
    public EntityWallData? data;
    public Vector3[] positions = [];
    public AssetReferenceGameObject scaffoldingView = new();
}
