namespace Corvane.Streets;

/// <summary>Blocks a road until it is removed. The object needs a <see cref="BoxCollider"/> when this component starts.</summary>
public sealed class TrafficObstacle : Component, ITrafficObstacle
{
    public int InJamIndex => 0;

    public bool IsForceJam => true;

    protected override void OnStart() => Object.GetBelow<BoxCollider>()?.Object.SetLayerBelow(LayersUtils.TrafficColliderLayer);
}
