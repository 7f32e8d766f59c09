using Corvane.World;

namespace Corvane.Story;

/// <summary>Leads the player to something in the world.</summary>
public static class ShowEntityTutorial
{
    /// <summary>The camera flies there, and it lights up for a while.</summary>
    public static async Task Start(EntityBehaviour entity)
    {
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);
        if (!entity.IsDestroyed)
            await entity.Unlock();
    }
}
