namespace Corvane.Streets;

/// <summary>A scooter in a scenario. It makes vehicles ahead disappear instead of waiting for them.</summary>
public sealed class CutsceneVespaBehaviour : TrafficBehaviour
{
    /// <summary>The object whose direction is used to find vehicles ahead. It is the view, because a scenario can turn the view without the entity.</summary>
    protected override SceneObject RaycastTransform => View.Alive()?.Object ?? Object;

    protected override bool CanWait => false;

    public override void Update()
    {
        if (GetObstacleOnPath() is TrafficBehaviour other)
            other.StopMove().Forget();
    }
}
