namespace Corvane.Streets;

/// <summary>Blocks the road for as long as it is there. It needs a collider.</summary>
public sealed class TrafficObstacle : Component, ITrafficObstacle
{
    public int InJamIndex => 0;

    public bool IsForceJam => true;

    protected override void OnStart() => Object.GetBelow<BoxCollider>()?.Object.SetLayerBelow(LayersUtils.TrafficColliderLayer);
}
