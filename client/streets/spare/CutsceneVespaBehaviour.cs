namespace Corvane.Streets;

/// <summary>A scooter on its way through a scene. It waits for nobody: whoever is before it vanishes.</summary>
public sealed class CutsceneVespaBehaviour : TrafficBehaviour
{
    /// <summary>The scene may turn the model within its entity.</summary>
    protected override SceneObject RaycastTransform => View.Alive()?.Object ?? Object;

    protected override bool CanWait => false;

    public override void Update()
    {
        if (GetObstacleOnPath() is TrafficBehaviour other)
            other.StopMove().Forget();
    }
}
