namespace Corvane.Streets;

/// <summary>Blocks a road until it is removed. For this, its object or a child needs a <see cref="BoxCollider"/> when this component starts.</summary>
public sealed class TrafficObstacle : Component, ITrafficObstacle
{
    // The obstacle is the beginning of a traffic jam, in which vehicles wait without a time limit.
    public int InJamIndex => 0;
    public bool IsForceJam => true;

    protected override void OnStart() => Object.GetBelow<BoxCollider>()?.Object.SetLayerBelow(LayersUtils.TrafficColliderLayer);
}
