using System.Numerics;

namespace Corvane;

/// <summary>The course of the wall around one building site, and the scaffolding inside it.</summary>
public class EntityWallInstanceData
{
    public bool loop = true;
    public EntityWallData? data;
    public Vector3[] positions = [];
    public AssetReferenceGameObject scaffoldingView = new();
}
